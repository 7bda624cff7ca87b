import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Touchable, type TouchableProps } from '../Touchable';
import { radius, space, tone } from '../theme';

interface Props extends Omit<TouchableProps, 'children' | 'onPress' | 'style'> {
  /** Gives the card an edge: only what can be pressed has one. */
  onPress?: () => void;
  /** One of those that are chosen; for a card that can be, true or false. */
  chosen?: boolean;
  /** Where the card tells something by its colour. */
  background?: string;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** What belongs together. On `<Screen tinted>` a white card needs no line. `<Card onPress={open}>…</Card>` */
export function Card({ onPress, chosen, background, style, children, ...tap }: Props) {
  const look = [styles.card, background && { backgroundColor: background }, style];
  if (!onPress) return <View style={look}>{children}</View>;
  return (
    <Touchable
      role={chosen === undefined ? 'button' : 'checkbox'}
      aria-checked={chosen}
      onPress={onPress}
      {...tap}
      style={[look, styles.edge, chosen && styles.chosen]}
    >
      {children}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  card: {
    gap: space.s,
    padding: space.m,
    // As wide as the edge of a card that can be pressed, so that both have the same size.
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: radius.card,
    backgroundColor: tone.page,
  },
  edge: { borderColor: tone.edge },
  chosen: {
    borderColor: tone.action,
    boxShadow: `0 0 0 1px ${tone.action}`,
    backgroundColor: tone.tinted,
  },
});
