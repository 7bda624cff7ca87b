import { StyleSheet, View } from 'react-native';
import { titleCase } from '../capitalization';
import { Text } from '../Text';
import { cornerRadius, size, spacing, themeColors } from '../theme';
import { FieldError, type FieldProps, InfoButton } from './FieldFrame';

interface Props extends Pick<FieldProps, 'error' | 'info' | 'style' | 'testID'> {
  label: string;
  text: string | undefined;
  unit?: string;
}

/**
 * Shows a computed or fixed value in a form. Every input field looks like this if its `readOnly` is
 * set. A field that users can't fill at the moment is disabled instead.
 */
export function ReadOnlyField({ label, text, unit, error, info, style, testID }: Props) {
  return (
    <View role="group" aria-label={label} style={style} testID={testID}>
      <View style={styles.box}>
        <View style={styles.texts}>
          <Text variant="label">{titleCase(label)}</Text>
          <Text variant="item">{[text || '–', text && unit].filter(Boolean).join(' ')}</Text>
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
  texts: { flex: 1, gap: 2, paddingHorizontal: spacing.l, paddingVertical: spacing.s },
});
