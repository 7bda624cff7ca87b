import { type ReactNode, useEffect, useState } from 'react';
import {
  AccessibilityInfo,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { titleCase } from '../capitalization';
import { IconButton } from '../IconButton';
import { MessageSheet } from '../sheets/MessageSheet';
import { Text } from '../Text';
import { cornerRadius, size, spacing, themeColors, typography } from '../theme';
import { useHasLargeText } from '../userTextSize';

/**
 * Style of a text input inside a frame. The input has no outline, because the frame shows the
 * focus.
 */
export const borderlessInputStyle: TextStyle = {
  ...typography.input,
  // Text inputs have no fixed line height, because phones would cut off parts of the letters.
  lineHeight: undefined,
  flex: 1,
  minWidth: 0,
  alignSelf: 'stretch',
  outlineStyle: 'solid',
  outlineWidth: 0,
};

export interface FieldProps {
  label?: string;
  /**
   * The record to which this field belongs, if a form repeats the field for several records. Screen
   * readers read the record's name with the label. `id` is the id of the element that shows the
   * name.
   */
  describedBy?: { id: string; name: string };
  required?: boolean;
  error?: string;
  /** A text below the field that depends on its value. */
  hint?: string;
  /**
   * Disables the field while it can't be filled. For values that can never be edited, use
   * `readOnly`.
   */
  disabled?: boolean;
  /** True if the field only shows a computed or fixed value. */
  readOnly?: boolean;
  /** Explains the field in a sheet that opens from an icon after the label. */
  info?: { text: string; button: string };
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

interface Props extends Omit<FieldProps, 'testID' | 'readOnly' | 'describedBy'> {
  focused?: boolean;
  errorId?: string;
  boxStyle?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** The frame of all input fields: border, label, star for required fields, and error message. */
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
  const largeText = useHasLargeText();
  const border = disabled
    ? styles.disabled
    : [
        focused && styles.focused,
        error && styles.invalid,
        error && focused && styles.invalidFocused,
      ];
  const color = disabled
    ? themeColors.disabledLabel
    : error
      ? themeColors.errorText
      : focused
        ? themeColors.link
        : themeColors.label;
  const labelText = label ? (
    <Text
      variant="label"
      color={color}
      numberOfLines={largeText ? undefined : 1}
      aria-hidden
      aria-disabled={disabled}
      style={largeText ? styles.labelAbove : styles.labelOnBorder}
    >
      {titleCase(label)}
      {required && (
        <Text variant="label" color={disabled ? color : themeColors.error}>
          {' *'}
        </Text>
      )}
    </Text>
  ) : null;
  return (
    <View style={style}>
      {/* A large label doesn't fit on the border, so it is above the field. */}
      {largeText && labelText}
      <View style={[styles.box, border, boxStyle]}>
        {children}
        {info && <InfoButton {...info} />}
        {!largeText && labelText}
      </View>
      {hint && (
        <Text variant="caption" style={styles.message}>
          {hint}
        </Text>
      )}
      {error ? <FieldError id={errorId} text={error} /> : null}
    </View>
  );
}

/** An icon button that opens the explanation of a field. */
export function InfoButton(info: NonNullable<FieldProps['info']>) {
  const t = useTranslate();
  const [open, setOpen] = useState(false);
  return (
    <>
      <IconButton
        icon="info"
        iconSize={22}
        color={themeColors.link}
        label={t('MORE_INFORMATION')}
        onPress={() => setOpen(true)}
      />
      <MessageSheet {...info} warning={false} open={open} onClose={() => setOpen(false)} />
    </>
  );
}

/** The error message below a field. Screen readers announce it. */
export function FieldError({ text, id }: { text: string; id?: string }) {
  useEffect(() => AccessibilityInfo.announceForAccessibility(text), [text]);
  return (
    <Text
      variant="caption"
      color={themeColors.errorText}
      role="alert"
      id={id}
      style={styles.message}
    >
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
    borderColor: themeColors.edge,
    borderRadius: cornerRadius.field,
    backgroundColor: themeColors.page,
  },
  focused: { borderColor: themeColors.action, boxShadow: `0 0 0 1px ${themeColors.action}` },
  invalid: { borderColor: themeColors.error },
  invalidFocused: { boxShadow: `0 0 0 1px ${themeColors.error}` },
  disabled: { borderColor: themeColors.disabledLine },
  labelOnBorder: {
    position: 'absolute',
    top: 0,
    transform: [{ translateY: '-50%' }],
    left: 10,
    maxWidth: '92%',
    paddingHorizontal: 6,
    backgroundColor: themeColors.page,
  },
  labelAbove: { marginBottom: spacing.xs },
  message: { marginTop: spacing.xs + 2, marginHorizontal: spacing.l },
});
