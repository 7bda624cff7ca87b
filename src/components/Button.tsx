import { Children, type ReactNode, useRef } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { Icon } from './icons/Icon';
import type { IconName } from './icons/icons';
import { Text } from './Text';
import { Touchable, type TouchableProps } from './Touchable';
import { useLargeText } from './textScale';
import { radius, size, space, tone } from './theme';
import { normalizeCapitals } from './titleCase';

interface Look {
  text: string;
  background?: string;
  border?: string;
}

const looks = {
  primary: { background: tone.action, text: tone.onAction },
  secondary: { background: tone.page, text: tone.text, border: tone.edge },
  outline: { background: tone.page, text: tone.link, border: tone.link },
  danger: { background: tone.errorText, text: tone.onAction },
  /** A button that looks like a link, for actions of minor importance. */
  quiet: { text: tone.link },
} satisfies Record<string, Look>;

const disabledLooks: Partial<Record<keyof typeof looks, Look>> = {
  secondary: { background: tone.page, text: tone.disabled, border: tone.disabledLine },
  outline: { background: tone.page, text: tone.disabled, border: tone.disabledLine },
  quiet: { text: tone.disabled },
};
const disabledFilledLook: Look = { background: tone.disabled, text: tone.onAction };

export interface ButtonProps extends Omit<TouchableProps, 'children' | 'onPress'> {
  label: string;
  /**
   * Called when the button is pressed. If it returns a promise, further presses are ignored until the
   * promise settles.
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

/** A button with a text and an optional icon. `<Button label={t('SAVE')} onPress={save} loading={saving} />` */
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
          {icon && <Icon name={icon} size={20} color={colors.text} />}
          <Text variant={small ? 'strong' : 'button'} color={colors.text} style={styles.label}>
            {normalizeCapitals(label)}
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
   * If the buttons don't fit beside each other, the last one stays as wide as its label, and only
   * the others shrink.
   */
  keepLastWidth?: boolean;
}

/** Buttons side by side, below a form or in a sheet: `<ButtonRow><Button …/><Button …/></ButtonRow>` */
export function ButtonRow({ children, keepLastWidth = false }: RowProps) {
  const largeText = useLargeText();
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
    gap: space.s,
    minHeight: size.button,
    paddingHorizontal: space.edge,
    paddingVertical: space.s,
    borderRadius: radius.full,
  },
  quiet: {
    minHeight: size.touch,
    paddingHorizontal: space.s,
    borderRadius: radius.field,
  },
  small: { paddingHorizontal: space.xs },
  label: { textAlign: 'center', flexShrink: 1 },
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: space.m },
  cell: { flexGrow: 1, flexShrink: 1, flexBasis: 0, justifyContent: 'center' },
  lastCell: { flexGrow: 1.25 },
  // Buttons are as wide as their labels, and wrap to another line if they don't fit.
  autoWidth: { flexBasis: 'auto' },
  noWrap: { flexWrap: 'nowrap' },
  noShrink: { flexShrink: 0 },
});
