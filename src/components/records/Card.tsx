import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Touchable, type TouchableProps } from '../Touchable';
import { cornerRadius, spacing, themeColors } from '../theme';

interface Props extends Omit<TouchableProps, 'children' | 'onPress' | 'style'> {
  /** Called when the card is pressed. With this function, the card is a button and has a border. */
  onPress?: () => void;
  /** Whether the card is selected. Undefined for cards that can't be selected. */
  chosen?: boolean;
  /** Background colour, for a card whose colour has a meaning such as its urgency. */
  background?: string;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/**
 * A white box with rounded corners, for use on `<Screen tinted>`. `<Card onPress={open}>…</Card>`
 */
export function Card({ onPress, chosen, background, style, children, ...touchableProps }: Props) {
  const look = [styles.card, background && { backgroundColor: background }, style];
  if (!onPress) return <View style={look}>{children}</View>;
  return (
    <Touchable
      role={chosen === undefined ? 'button' : 'checkbox'}
      aria-checked={chosen}
      onPress={onPress}
      {...touchableProps}
      style={[look, styles.edge, chosen && styles.chosen]}
    >
      {children}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  card: {
    gap: spacing.s,
    padding: spacing.m,
    // Cards that can't be pressed have a transparent border, so that all cards have the same size.
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: cornerRadius.card,
    backgroundColor: themeColors.page,
  },
  edge: { borderColor: themeColors.edge },
  chosen: {
    borderColor: themeColors.action,
    boxShadow: `0 0 0 1px ${themeColors.action}`,
    backgroundColor: themeColors.tinted,
  },
});
