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
import { selectAllText } from '@/platform/keyboard';
import { Icon } from '../icons/Icon';
import type { IconName } from '../icons/icons';
import { Text } from '../Text';
import { Touchable } from '../Touchable';
import { size, space, tone } from '../theme';
import { FieldFrame, type FieldProps } from './FieldFrame';
import { bareInput } from './inputStyle';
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
  /** Every word begins with a capital; off for e-mail addresses and the like. */
  capitalize?: boolean;
  /** Hidden until the eye is pressed. */
  secure?: boolean;
  icon?: IconName;
  /** Stands after the text, as in "1,250 lb". */
  unit?: string;
  /** What stands there is selected for whoever comes in, and gives way to what is typed. */
  selectOnFocus?: boolean;
  /** Several lines, at least this high; the text is then reported just as typed. */
  height?: number;
  ref?: Ref<TextInputInstance>;
}

/** `<TextField label={t('EMAIL')} value={email} onChange={setEmail} error={errors.email} required />` */
export function TextField({
  value = '',
  onChange,
  capitalize = true,
  secure = false,
  icon,
  unit,
  selectOnFocus: replaced = false,
  height,
  ref,
  label,
  describedBy: whose,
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
  ...typing
}: TextFieldProps) {
  const t = useTranslate();
  const [focused, setFocused] = useState(false);
  const [revealed, setRevealed] = useState(false);
  const errorId = useId();
  const input = useRef<TextInputInstance>(null);
  useImperativeHandle(ref, () => input.current as TextInputInstance);
  const enter = useEffectEvent(() => {
    if (replaced && input.current) selectAllText(input.current, value);
  });
  // Only now the field shows what it shows to those who type.
  useEffect(() => {
    if (focused) enter();
  }, [focused]);

  const multiline = height !== undefined;
  const state = {
    'aria-invalid': Boolean(error),
    'aria-required': required,
    'aria-disabled': disabled,
    'aria-describedby': [whose?.id, error && errorId].filter(Boolean).join(' ') || undefined,
  };
  if (readOnly)
    return <ReadOnlyField {...{ label, text: value, unit, error, info, style, testID }} />;
  return (
    <FieldFrame
      {...{ label, required, error, hint, disabled, info, focused, errorId, style }}
      boxStyle={icon && styles.withIcon}
    >
      {icon && <Icon name={icon} size={20} color={disabled ? tone.disabled : tone.quiet} />}
      <TextInput
        {...typing}
        {...state}
        ref={input}
        testID={testID}
        aria-label={label}
        accessibilityHint={whose?.name}
        value={value}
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
        placeholderTextColor={tone.placeholder}
        selectionColor={tone.action}
        style={[
          styles.input,
          multiline && [styles.area, { minHeight: height }],
          disabled && styles.off,
        ]}
      />
      {unit && (
        <Text
          color={disabled ? tone.disabled : tone.quiet}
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
          <Icon name={revealed ? 'show' : 'hide'} size={22} color={tone.quiet} />
        </Touchable>
      )}
    </FieldFrame>
  );
}

/** Notes, at most 2000 characters: `<TextArea label={t('NOTES')} value={notes} onChange={setNotes} />` */
export function TextArea(props: TextFieldProps) {
  return <TextField height={150} {...props} maxLength={2000} />;
}

const styles = StyleSheet.create({
  withIcon: { paddingLeft: space.l },
  input: { ...bareInput, padding: space.l },
  area: { textAlignVertical: 'top' },
  off: { color: tone.disabled },
  unit: { paddingVertical: space.l, paddingRight: space.l },
  eye: {
    width: size.touch,
    height: size.touch,
    marginRight: space.s,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
