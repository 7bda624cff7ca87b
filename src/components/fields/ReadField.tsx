import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { capitals } from '../capitals';
import { Text } from '../Text';
import { radius, size, space, tone } from '../theme';
import { ErrorLine } from './FieldFrame';

interface Props {
  label: string;
  text: string | undefined;
  unit?: string;
  error?: string;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/**
 * A value that a form shows and nobody types: computed, or fixed. Every field takes this look by
 * `readOnly`; disabled fields are those that can't be filled right now.
 */
export function ReadField({ label, text, unit, error, style, testID }: Props) {
  return (
    <View role="group" aria-label={label} style={style} testID={testID}>
      <View style={styles.box}>
        <Text variant="label">{capitals(label)}</Text>
        <Text variant="item">{[text || '–', text && unit].filter(Boolean).join(' ')}</Text>
      </View>
      {error ? <ErrorLine text={error} /> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    minHeight: size.field,
    justifyContent: 'center',
    gap: 2,
    paddingHorizontal: space.l,
    paddingVertical: space.s,
    borderRadius: radius.field,
    backgroundColor: tone.sunken,
  },
});
