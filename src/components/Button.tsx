import { Children, type ReactNode, useRef } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { capitalsToTitleCase } from './capitalization';
import { Icon } from './icons/Icon';
import type { IconName } from './icons/icons';
import { Text } from './Text';
import { Touchable, type TouchableProps } from './Touchable';
import { cornerRadius, size, spacing, themeColors } from './theme';
import { useHasLargeText } from './userTextSize';

interface Look {
  text: string;
  background?: string;
  border?: string;
}

const looks = {
  primary: { background: themeColors.action, text: themeColors.onAction },
  secondary: { background: themeColors.page, text: themeColors.text, border: themeColors.edge },
  outline: { background: themeColors.page, text: themeColors.link, border: themeColors.link },
  danger: { background: themeColors.errorText, text: themeColors.onAction },
  /** A button that looks like a link, for actions of minor importance. */
  quiet: { text: themeColors.link },
} satisfies Record<string, Look>;

const disabledLooks: Partial<Record<keyof typeof looks, Look>> = {
  secondary: {
    background: themeColors.page,
    text: themeColors.disabled,
    border: themeColors.disabledLine,
  },
  outline: {
    background: themeColors.page,
    text: themeColors.disabled,
    border: themeColors.disabledLine,
  },
  quiet: { text: themeColors.disabled },
};
const disabledFilledLook: Look = { background: themeColors.disabled, text: themeColors.onAction };

export interface ButtonProps extends Omit<TouchableProps, 'children' | 'onPress'> {
  label: string;
  /**
   * Called when the button is pressed. If it returns a promise, further presses are ignored until
   * the promise settles.
   */
  onPress?: () => unknown;
  look?: keyof typeof looks;
  icon?: IconName;
  loading?: boolean;
  disabled?: boolean;
  /**
   * Makes the button's text and padding smaller, for a button beside other content. Its height
   * stays the same.
   */
  small?: boolean;
}

/**
 * A button with a text and an optional icon. `<Button label={t('SAVE')} onPress={save}
 * loading={saving} />`
 */
export function Button({
  label,
  onPress,
  look = 'primary',
  icon,
  loading = false,
  disabled = false,
  small = false,
  style,
  ...props
}: ButtonProps) {
  const running = useRef(false);
  const largeText = useHasLargeText();
  const colors: Look =
    disabled && !loading ? (disabledLooks[look] ?? disabledFilledLook) : looks[look];
  return (
    <Touchable
      aria-label={label}
      aria-busy={loading}
      disabled={disabled || loading}
      onPress={() => runUnlessRunning(running, onPress)}
      style={[
        styles.button,
        { backgroundColor: colors.background },
        colors.border && { borderColor: colors.border, borderWidth: 1 },
        largeText && styles.largeText,
        look === 'quiet' && styles.quiet,
        small && styles.small,
        style,
      ]}
      {...props}
    >
      {loading ? (
        <ActivityIndicator color={colors.text} aria-label={label} />
      ) : (
        <>
          {icon && <Icon name={icon} size={largeText ? 26 : 20} color={colors.text} />}
          <Text variant={small ? 'strong' : 'button'} color={colors.text} style={styles.label}>
            {capitalsToTitleCase(label)}
          </Text>
        </>
      )}
    </Touchable>
  );
}

async function runUnlessRunning(running: { current: boolean }, run?: () => unknown) {
  if (running.current) return;
  running.current = true;
  try {
    await run?.();
  } finally {
    running.current = false;
  }
}

interface RowProps {
  children: ReactNode;
  /**
   * If the buttons don't fit beside each other, keeps the last button as wide as its label. Only
   * the buttons before it shrink.
   */
  keepLastWidth?: boolean;
}

/**
 * Buttons side by side, below a form or in a sheet: `<ButtonRow><Button …/><Button …/></ButtonRow>`
 */
export function ButtonRow({ children, keepLastWidth = false }: RowProps) {
  const largeText = useHasLargeText();
  const autoWidth = (largeText || keepLastWidth) && styles.autoWidth;
  const singleLine = keepLastWidth && !largeText;
  const lastCell = [styles.lastCell, singleLine && styles.noShrink];
  return (
    <View style={[styles.row, singleLine && styles.noWrap]}>
      {Children.toArray(children).map((button, at, { length }) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the buttons keep their order.
        <View key={at} style={[styles.cell, at > 0 && at === length - 1 && lastCell, autoWidth]}>
          {button}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.s,
    minHeight: size.button,
    paddingHorizontal: spacing.edge,
    paddingVertical: spacing.s,
    // Ends of a button with one or two lines of text are fully round. With more lines, a larger
    // radius would cut into the text.
    borderRadius: 30,
  },
  // Leaves more space for the text, so that two buttons fit beside each other.
  largeText: { paddingHorizontal: spacing.m, paddingVertical: spacing.xs },
  quiet: {
    minHeight: size.touch,
    paddingHorizontal: spacing.s,
    borderRadius: cornerRadius.field,
  },
  small: { paddingHorizontal: spacing.xs },
  label: { textAlign: 'center', flexShrink: 1 },
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.m },
  cell: { flexGrow: 1, flexShrink: 1, flexBasis: 0, justifyContent: 'center' },
  lastCell: { flexGrow: 1.25 },
  // Buttons are as wide as their labels, and wrap to another line if they don't fit.
  autoWidth: { flexBasis: 'auto' },
  noWrap: { flexWrap: 'nowrap' },
  noShrink: { flexShrink: 0 },
});
