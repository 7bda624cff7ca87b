import {
  type Ref,
  useEffect,
  useEffectEvent,
  useId,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import { StyleSheet, TextInput, type TextInputInstance, type TextInputProps } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { passwordKeyboard, selectAllText } from '@/platform/keyboard';
import { useIgnoreSecondTap } from '../hooks/useIgnoreSecondTap';
import { Icon } from '../icons/Icon';
import type { IconName } from '../icons/icons';
import { Text } from '../Text';
import { Touchable } from '../Touchable';
import { size, spacing, themeColors } from '../theme';
import { borderlessInputStyle, FieldFrame, type FieldProps } from './FieldFrame';
import { ReadOnlyField } from './ReadOnlyField';

type InputProps = Pick<
  TextInputProps,
  | 'placeholder'
  | 'keyboardType'
  | 'inputMode'
  | 'returnKeyType'
  | 'submitBehavior'
  | 'onSubmitEditing'
  | 'autoComplete'
  | 'autoFocus'
  | 'maxLength'
  | 'onFocus'
  | 'onBlur'
>;

export interface TextFieldProps extends InputProps, FieldProps {
  label: string;
  value: string | undefined;
  onChange: (text: string) => void;
  /**
   * Makes the keyboard start every word with a capital letter. Set this to false for e-mail
   * addresses.
   */
  capitalize?: boolean;
  /** Hides a password until the user presses the eye icon. */
  secure?: boolean;
  icon?: IconName;
  /** The unit after the text, as in "1,250 lb". */
  unit?: string;
  /** Selects the text when the field gets the focus, so that typing replaces it. */
  selectOnFocus?: boolean;
  /** Minimum height of a field with several lines. Fields without a height have one line. */
  height?: number;
  ref?: Ref<TextInputInstance>;
}

/**
 * A text field with a label.
 * `<TextField label={t('EMAIL')} value={email} onChange={setEmail} error={errors.email} required />`
 */
export function TextField({
  value = '',
  onChange,
  capitalize = true,
  secure = false,
  icon,
  unit,
  selectOnFocus = false,
  height,
  ref,
  label,
  describedBy,
  required,
  error,
  disabled = false,
  readOnly = false,
  info,
  style,
  testID,
  onFocus,
  onBlur,
  hint,
  ...inputProps
}: TextFieldProps) {
  const t = useTranslate();
  const [focused, setFocused] = useState(false);
  const [revealed, setRevealed] = useState(false);
  const errorId = useId();
  const input = useRef<TextInputInstance>(null);
  // After the first tap, the phone's keyboard moves the buttons of the form. The second tap of a
  // double tap must not press one that has arrived at its place.
  const rememberTap = useIgnoreSecondTap(() => undefined);
  useImperativeHandle(ref, () => input.current as TextInputInstance);
  const selectAll = useEffectEvent(() => {
    if (selectOnFocus && input.current) selectAllText(input.current, value);
  });
  // The text is selected after rendering, because `NumericField` changes the text when the field
  // gets the focus.
  useEffect(() => {
    if (focused) selectAll();
  }, [focused]);

  const multiline = height !== undefined;
  const accessibilityProps = {
    'aria-invalid': Boolean(error),
    'aria-required': required,
    'aria-disabled': disabled,
    'aria-describedby': [describedBy?.id, error && errorId].filter(Boolean).join(' ') || undefined,
  };
  if (readOnly) {
    const { autoComplete } = inputProps;
    return (
      <ReadOnlyField {...{ label, text: value, unit, autoComplete, error, info, style, testID }} />
    );
  }
  return (
    <FieldFrame
      {...{ label, required, error, hint, disabled, info, focused, errorId, style }}
      boxStyle={icon && styles.withIcon}
    >
      {icon && (
        <Icon name={icon} size={20} color={disabled ? themeColors.disabled : themeColors.quiet} />
      )}
      <TextInput
        keyboardType={secure ? passwordKeyboard : undefined}
        {...inputProps}
        {...accessibilityProps}
        ref={input}
        testID={testID}
        aria-label={label}
        accessibilityHint={describedBy?.name}
        value={value}
        onPress={rememberTap}
        onChangeText={(text) => onChange(multiline || /[^ ]/.test(text) ? text : '')}
        onFocus={(event) => {
          setFocused(true);
          onFocus?.(event);
        }}
        onBlur={(event) => {
          setFocused(false);
          onBlur?.(event);
        }}
        editable={!disabled}
        multiline={multiline}
        secureTextEntry={secure && !revealed}
        autoCapitalize={secure || !capitalize ? 'none' : multiline ? 'sentences' : 'words'}
        autoCorrect={multiline}
        placeholderTextColor={themeColors.placeholder}
        selectionColor={themeColors.action}
        style={[
          styles.input,
          multiline && [styles.area, { minHeight: height }],
          disabled && styles.disabled,
        ]}
      />
      {unit && (
        <Text
          color={disabled ? themeColors.disabled : themeColors.quiet}
          aria-disabled={disabled}
          onPress={() => input.current?.focus()}
          suppressHighlighting
          style={styles.unit}
        >
          {unit}
        </Text>
      )}
      {secure && (
        <Touchable
          onPress={() => setRevealed(!revealed)}
          aria-label={t(revealed ? 'HIDE_PASSWORD' : 'SHOW_PASSWORD')}
          style={styles.eye}
        >
          <Icon name={revealed ? 'show' : 'hide'} size={22} color={themeColors.quiet} />
        </Touchable>
      )}
    </FieldFrame>
  );
}

/**
 * A text field with several lines, for notes of at most 2000 characters. The return key starts a new
 * line, also if the form has given it another function.
 * `<TextArea label={t('NOTES')} value={notes} onChange={setNotes} />`
 */
export function TextArea(props: TextFieldProps) {
  return (
    <TextField
      height={150}
      {...props}
      maxLength={2000}
      returnKeyType={undefined}
      submitBehavior="newline"
    />
  );
}

const styles = StyleSheet.create({
  withIcon: { paddingLeft: spacing.l },
  input: { ...borderlessInputStyle, padding: spacing.l },
  area: { textAlignVertical: 'top' },
  disabled: { color: themeColors.disabled },
  unit: { paddingVertical: spacing.l, paddingRight: spacing.l },
  eye: {
    width: size.touch,
    height: size.touch,
    marginRight: spacing.s,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
