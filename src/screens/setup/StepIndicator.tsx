import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { Text } from '@/components/Text';
import { radius, space, tone } from '@/components/theme';

const CIRCLE = 35;

interface Props {
  labels: readonly string[];
  /** From 0. */
  current: number;
}

/** Ticks the steps that are done and marks the one at hand. */
export function StepIndicator({ labels, current }: Props) {
  return (
    <View role="list" style={styles.row}>
      {labels.map((label, step) => {
        const coming = step > current;
        return (
          <View
            key={label}
            role="listitem"
            aria-current={step === current ? 'step' : undefined}
            style={styles.step}
          >
            {step > 0 && <View style={[styles.line, !coming && styles.done]} />}
            <View style={[styles.circle, coming && styles.coming, step < current && styles.done]}>
              {step < current && <Icon name="check" size={20} color={tone.onAction} />}
            </View>
            <Text variant="label" color={coming ? tone.quiet : tone.link}>
              {label}
            </Text>
          </View>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', maxWidth: 280, alignSelf: 'center', width: '100%' },
  step: { flex: 1, alignItems: 'center', gap: space.xs },
  circle: {
    width: CIRCLE,
    height: CIRCLE,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 10,
    borderColor: tone.action,
    borderRadius: radius.full,
    backgroundColor: tone.page,
  },
  coming: { borderColor: tone.edge },
  done: { borderWidth: 0, backgroundColor: tone.action },
  line: {
    position: 'absolute',
    top: CIRCLE / 2 - 1.5,
    left: '-50%',
    right: '50%',
    height: 3,
    marginHorizontal: CIRCLE / 2,
    backgroundColor: tone.edge,
  },
});
