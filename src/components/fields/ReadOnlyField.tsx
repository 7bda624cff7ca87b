import { StyleSheet, TextInput, type TextInputProps, View } from 'react-native';
import { titleCase } from '../capitalization';
import { Text } from '../Text';
import { cornerRadius, size, spacing, themeColors, typography } from '../theme';
import { FieldError, type FieldProps, InfoButton } from './FieldFrame';

interface Props extends Pick<FieldProps, 'error' | 'info' | 'style' | 'testID'> {
  label: string;
  text: string | undefined;
  unit?: string;
  /**
   * Set this to "username" for the email address in a form with a new password. Password managers
   * store the password under this address.
   */
  autoComplete?: TextInputProps['autoComplete'];
}

/**
 * Shows a computed or fixed value in a form. Every input field looks like this if its `readOnly` is
 * set. A field that users can't fill at the moment is disabled instead.
 */
export function ReadOnlyField({
  label,
  text,
  unit,
  autoComplete,
  error,
  info,
  style,
  testID,
}: Props) {
  return (
    <View role="group" aria-label={label} style={style} testID={testID}>
      <View style={styles.box}>
        <View style={styles.texts}>
          <Text variant="label">{titleCase(label)}</Text>
          {autoComplete === 'username' ? (
            // Password managers ignore texts outside of text inputs.
            <TextInput
              readOnly
              tabIndex={-1}
              value={text}
              autoComplete={autoComplete}
              aria-label={label}
              style={styles.input}
            />
          ) : (
            <Text variant="item">{[text || '–', text && unit].filter(Boolean).join(' ')}</Text>
          )}
        </View>
        {info && <InfoButton {...info} />}
      </View>
      {error ? <FieldError text={error} /> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: size.field,
    borderRadius: cornerRadius.field,
    backgroundColor: themeColors.sunken,
  },
  // Without a fixed line height, because phones would cut off parts of the letters.
  input: { ...typography.item, lineHeight: undefined, padding: 0, outlineWidth: 0 },
  texts: { flex: 1, gap: 2, paddingHorizontal: spacing.l, paddingVertical: spacing.s },
});
