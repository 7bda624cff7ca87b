import { type ReactNode, useEffect, useState } from 'react';
import { AccessibilityInfo, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { IconButton } from '../IconButton';
import { MessageSheet } from '../sheets/MessageSheet';
import { Text } from '../Text';
import { useLargeText } from '../textScale';
import { radius, size, space, tone } from '../theme';
import { titleCase } from '../titleCase';

export interface FieldProps {
  label?: string;
  /** Of several alike, whose this one is, and where that stands: a screen reader says it, too. */
  describedBy?: { id: string; name: string };
  required?: boolean;
  /** What is wrong with the value, as the user reads it. */
  error?: string;
  /** What follows from the value, below it. */
  hint?: string;
  /** Can't be filled right now. */
  disabled?: boolean;
  /** Is there to be read: computed, or fixed. */
  readOnly?: boolean;
  /** Explains the field in a sheet that opens from an icon after the label. */
  info?: { text: string; button: string };
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

interface Props extends Omit<FieldProps, 'testID' | 'readOnly' | 'whose'> {
  focused?: boolean;
  errorId?: string;
  boxStyle?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** The box around whatever is filled in: label on its edge, star, error line, and the colours of each state. */
export function FieldFrame({
  label,
  required,
  error,
  hint,
  disabled,
  info,
  focused,
  errorId,
  boxStyle,
  style,
  children,
}: Props) {
  const large = useLargeText();
  const border = disabled
    ? styles.off
    : [focused && styles.focused, error && styles.wrong, error && focused && styles.wrongFocused];
  const color = disabled
    ? tone.disabledLabel
    : error
      ? tone.errorText
      : focused
        ? tone.link
        : tone.label;
  const name = label ? (
    <Text
      variant="label"
      color={color}
      numberOfLines={large ? undefined : 1}
      aria-hidden
      aria-disabled={disabled}
      style={large ? styles.above : styles.onEdge}
    >
      {titleCase(label)}
      {required && (
        <Text variant="label" color={disabled ? color : tone.error}>
          {' *'}
        </Text>
      )}
    </Text>
  ) : null;
  return (
    <View style={style}>
      {/* Large letters have no room on the edge. */}
      {large && name}
      <View style={[styles.box, border, boxStyle]}>
        {children}
        {info && <InfoButton {...info} />}
        {!large && name}
      </View>
      {hint && (
        <Text variant="caption" style={styles.below}>
          {hint}
        </Text>
      )}
      {error ? <FieldError id={errorId} text={error} /> : null}
    </View>
  );
}

/** Opens what there is to know about a field. */
export function InfoButton(info: NonNullable<FieldProps['info']>) {
  const t = useTranslate();
  const [open, setOpen] = useState(false);
  return (
    <>
      <IconButton
        icon="info"
        iconSize={22}
        color={tone.link}
        label={t('MORE_INFORMATION')}
        onPress={() => setOpen(true)}
      />
      <MessageSheet {...info} warning={false} open={open} onClose={() => setOpen(false)} />
    </>
  );
}

/** Says what is wrong, to the eye and to a screen reader. */
export function FieldError({ text, id }: { text: string; id?: string }) {
  useEffect(() => AccessibilityInfo.announceForAccessibility(text), [text]);
  return (
    <Text variant="caption" color={tone.errorText} role="alert" id={id} style={styles.below}>
      {text}
    </Text>
  );
}

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: size.field,
    borderWidth: 1,
    borderColor: tone.edge,
    borderRadius: radius.field,
    backgroundColor: tone.page,
  },
  focused: { borderColor: tone.action, boxShadow: `0 0 0 1px ${tone.action}` },
  wrong: { borderColor: tone.error },
  wrongFocused: { boxShadow: `0 0 0 1px ${tone.error}` },
  off: { borderColor: tone.disabledLine },
  onEdge: {
    position: 'absolute',
    top: 0,
    transform: [{ translateY: '-50%' }],
    left: 10,
    maxWidth: '92%',
    paddingHorizontal: 6,
    backgroundColor: tone.page,
  },
  above: { marginBottom: space.xs },
  below: { marginTop: space.xs + 2, marginHorizontal: space.l },
});
