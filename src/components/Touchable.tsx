import type { Ref } from 'react';
import {
  Pressable,
  type PressableProps,
  type StyleProp,
  StyleSheet,
  type ViewInstance,
  type ViewStyle,
} from 'react-native';
import { choiceKeyHandlers } from '@/platform/keyboardNavigation';
import { useIgnoreSecondTap } from './hooks/useIgnoreSecondTap';
import { themeColors } from './theme';

export interface TouchableProps extends Omit<PressableProps, 'style'> {
  style?: StyleProp<ViewStyle>;
  ref?: Ref<ViewInstance>;
}

/**
 * The base of everything that can be pressed. Dims while pressed, and outlines the keyboard focus.
 * `<Touchable onPress={open} aria-label={t('SEARCH')}>`
 */
export function Touchable({ style, onPress, ...props }: TouchableProps) {
  const handlePress = useIgnoreSecondTap(onPress);
  return (
    <Pressable
      role="button"
      style={({ pressed }) => [styles.base, style, pressed && styles.pressed]}
      {...choiceKeyHandlers(props.role)}
      {...props}
      onPress={handlePress}
    />
  );
}

const styles = StyleSheet.create({
  base: { outlineColor: themeColors.link, outlineOffset: 2 },
  pressed: { opacity: 0.65 },
});
