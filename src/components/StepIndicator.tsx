import { StyleSheet, View } from 'react-native';
import { Icon } from './icons/Icon';
import { Text } from './Text';
import { Touchable } from './Touchable';
import { cornerRadius, size, themeColors } from './theme';

const CIRCLE = 36;

interface Props {
  labels: readonly string[];
  /** Index of the current step, starting at 0. */
  current: number;
  /**
   * Makes every step a button. The circles then show numbers, and only screen readers get the
   * labels.
   */
  onPress?: (step: number) => void;
}

/**
 * A row of circles that shows the current step of a process.
 * `<StepIndicator labels={['STEP 1', 'STEP 2']} current={step} />`
 */
export function StepIndicator({ labels, current, onPress }: Props) {
  return (
    <View role="list" style={styles.row}>
      {labels.map((label, step) => {
        const done = step < current;
        const upcoming = step > current;
        const circle = (
          <View
            style={[
              styles.circle,
              !onPress && styles.thickBorder,
              upcoming && styles.upcoming,
              done && styles.done,
            ]}
          >
            {done && <Icon name="check" size={20} color={themeColors.onAction} />}
            {!done && onPress && (
              <Text variant="item" color={upcoming ? themeColors.quiet : undefined} fixed>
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
            {step > 0 && <View style={[styles.line, !upcoming && styles.reached]} />}
            {onPress ? (
              <Touchable aria-label={label} onPress={() => onPress(step)} style={styles.target}>
                {circle}
              </Touchable>
            ) : (
              <>
                <View style={styles.target}>{circle}</View>
                <Text
                  variant="label"
                  color={upcoming ? themeColors.quiet : themeColors.link}
                  style={styles.label}
                >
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
    borderColor: themeColors.action,
    borderRadius: cornerRadius.full,
    backgroundColor: themeColors.page,
  },
  thickBorder: { borderWidth: 10 },
  upcoming: { borderColor: themeColors.edge },
  done: { borderWidth: 0, backgroundColor: themeColors.action },
  label: { textAlign: 'center' },
  line: {
    position: 'absolute',
    top: size.touch / 2 - 1,
    left: '-50%',
    right: '50%',
    height: 2,
    marginHorizontal: CIRCLE / 2,
    backgroundColor: themeColors.edge,
  },
  reached: { backgroundColor: themeColors.action },
});
