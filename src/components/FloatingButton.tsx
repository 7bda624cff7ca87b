import { StyleSheet, View } from 'react-native';
import { Button, type ButtonProps } from './Button';
import { DisabledReason } from './DisabledReason';
import { radius, shadow, space, tone } from './theme';

interface Props extends Omit<ButtonProps, 'style' | 'disabled'> {
  /** Why it can't be pressed just now, such as a missing connection. */
  disabledReason?: string | false;
}

/** Starts the main thing of a list, over its lower right corner. `<FloatingButton icon="plus" label={t('ADD_ANIMAL')} onPress={add} />` */
export function FloatingButton({ disabledReason: reason, ...props }: Props) {
  return (
    <View style={styles.corner}>
      {reason ? (
        <View style={styles.reason}>
          <DisabledReason text={reason} />
        </View>
      ) : null}
      <Button {...props} disabled={Boolean(reason)} style={styles.button} />
    </View>
  );
}

const styles = StyleSheet.create({
  corner: {
    position: 'absolute',
    right: space.l,
    bottom: space.edge,
    maxWidth: '90%',
    alignItems: 'flex-end',
    gap: space.s,
    pointerEvents: 'box-none',
  },
  reason: {
    paddingHorizontal: space.m,
    paddingVertical: space.xs,
    borderRadius: radius.full,
    backgroundColor: tone.page,
  },
  button: { ...shadow.floating },
});
