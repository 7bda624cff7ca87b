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
  /** Reads like a link: the way out, a small extra. */
  quiet: { text: tone.link },
} satisfies Record<string, Look>;

const greyed: Partial<Record<keyof typeof looks, Look>> = {
  secondary: { background: tone.page, text: tone.disabled, border: tone.disabledLine },
  outline: { background: tone.page, text: tone.disabled, border: tone.disabledLine },
  quiet: { text: tone.disabled },
};
const greyedFilled: Look = { background: tone.disabled, text: tone.onAction };

export interface ButtonProps extends Omit<TouchableProps, 'children' | 'onPress'> {
  label: string;
  /** May give a promise: further presses do nothing until it has settled. */
  onPress?: () => unknown;
  look?: keyof typeof looks;
  icon?: IconName;
  loading?: boolean;
  disabled?: boolean;
  /** For a line that holds more than this button; it can be hit as well as others. */
  small?: boolean;
}

/** `<Button label={t('SAVE')} onPress={save} loading={saving} />` */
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
  const working = useRef(false);
  const colors: Look = disabled && !loading ? (greyed[look] ?? greyedFilled) : looks[look];
  return (
    <Touchable
      aria-label={label}
      aria-busy={loading}
      disabled={disabled || loading}
      onPress={() => oneAtATime(working, onPress)}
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

async function oneAtATime(working: { current: boolean }, run?: () => unknown) {
  if (working.current) return;
  working.current = true;
  try {
    await run?.();
  } finally {
    working.current = false;
  }
}

interface RowProps {
  children: ReactNode;
  /** For a long label beside a short one: the last button keeps the width that its word needs. */
  keepLastWidth?: boolean;
}

/** The pair at the foot of a form or sheet, within the thumb's reach: `<ButtonRow><Button …/><Button …/></ButtonRow>` */
export function ButtonRow({ children, keepLastWidth: fit = false }: RowProps) {
  const large = useLargeText();
  const own = (large || fit) && styles.own;
  const beside = fit && !large;
  const main = [styles.main, beside && styles.whole];
  return (
    <View style={[styles.row, beside && styles.line]}>
      {Children.toArray(children).map((button, at, { length }) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the buttons keep their places.
        <View key={at} style={[styles.share, at > 0 && at === length - 1 && main, own]}>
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
  share: { flexGrow: 1, flexShrink: 1, flexBasis: 0, justifyContent: 'center' },
  main: { flexGrow: 1.25 },
  // Words take the width they need, and another line where there is none.
  own: { flexBasis: 'auto' },
  line: { flexWrap: 'nowrap' },
  whole: { flexShrink: 0 },
});
