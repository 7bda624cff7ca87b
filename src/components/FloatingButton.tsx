import { StyleSheet, View } from 'react-native';
import { Button, type ButtonProps } from './Button';
import { DisabledReason } from './DisabledReason';
import { cornerRadius, shadowStyles, spacing, themeColors } from './theme';

interface Props extends Omit<ButtonProps, 'style' | 'disabled'> {
  /** Disables the button and explains why, for example because the device is offline. */
  disabledReason?: string | false;
}

/**
 * The main action of a list, in its lower right corner.
 * `<FloatingButton icon="plus" label={t('ADD_ANIMAL')} onPress={add} />`
 */
export function FloatingButton({ disabledReason, ...props }: Props) {
  return (
    <View style={styles.corner}>
      {disabledReason ? (
        <View style={styles.reason}>
          <DisabledReason text={disabledReason} />
        </View>
      ) : null}
      <Button {...props} disabled={Boolean(disabledReason)} style={styles.button} />
    </View>
  );
}

const styles = StyleSheet.create({
  corner: {
    position: 'absolute',
    right: spacing.l,
    bottom: spacing.edge,
    maxWidth: '90%',
    alignItems: 'flex-end',
    gap: spacing.s,
    pointerEvents: 'box-none',
  },
  reason: {
    paddingHorizontal: spacing.m,
    paddingVertical: spacing.xs,
    borderRadius: cornerRadius.full,
    backgroundColor: themeColors.page,
  },
  button: { ...shadowStyles.floating },
});
