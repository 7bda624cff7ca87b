import { StyleSheet, View } from 'react-native';
import { Icon } from './icons/Icon';
import { Text } from './Text';
import { Touchable } from './Touchable';
import { radius, size, tone } from './theme';

const CIRCLE = 36;

interface Props {
  labels: readonly string[];
  /** From 0. */
  current: number;
  /** Lets the user look at any step. The circles then carry numbers, and the labels are only heard. */
  onPress?: (step: number) => void;
}

/** How far one has come. `<Steps labels={['STEP 1', 'STEP 2']} current={step} />` */
export function Steps({ labels, current, onPress }: Props) {
  return (
    <View role="list" style={styles.row}>
      {labels.map((label, step) => {
        const done = step < current;
        const coming = step > current;
        const circle = (
          <View
            style={[
              styles.circle,
              !onPress && styles.thick,
              coming && styles.coming,
              done && styles.done,
            ]}
          >
            {done && <Icon name="check" size={20} color={tone.onAction} />}
            {!done && onPress && (
              <Text variant="item" color={coming ? tone.quiet : undefined} fixed>
                {String(step + 1).padStart(2, '0')}
              </Text>
            )}
          </View>
        );
        return (
          <View
            key={label}
            role="listitem"
            aria-current={step === current ? 'step' : undefined}
            style={styles.step}
          >
            {step > 0 && <View style={[styles.line, !coming && styles.walked]} />}
            {onPress ? (
              <Touchable aria-label={label} onPress={() => onPress(step)} style={styles.target}>
                {circle}
              </Touchable>
            ) : (
              <>
                <View style={styles.target}>{circle}</View>
                <Text variant="label" color={coming ? tone.quiet : tone.link} style={styles.label}>
                  {label}
                </Text>
              </>
            )}
          </View>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', maxWidth: 320, alignSelf: 'center', width: '100%' },
  step: { flex: 1, alignItems: 'center' },
  target: { width: size.touch, height: size.touch, alignItems: 'center', justifyContent: 'center' },
  circle: {
    width: CIRCLE,
    height: CIRCLE,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderColor: tone.action,
    borderRadius: radius.full,
    backgroundColor: tone.page,
  },
  thick: { borderWidth: 10 },
  coming: { borderColor: tone.edge },
  done: { borderWidth: 0, backgroundColor: tone.action },
  label: { textAlign: 'center' },
  line: {
    position: 'absolute',
    top: size.touch / 2 - 1,
    left: '-50%',
    right: '50%',
    height: 2,
    marginHorizontal: CIRCLE / 2,
    backgroundColor: tone.edge,
  },
  walked: { backgroundColor: tone.action },
});
