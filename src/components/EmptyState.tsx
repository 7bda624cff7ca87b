import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useIsPhoneHeldSideways } from '@/platform/heldSideways';
import { useIsKeyboardOpen } from '@/platform/keyboard';
import { type IllustrationName, illustrations } from './illustrations';
import { Text } from './Text';
import { spacing, themeColors } from './theme';
import { useHasLargeText } from './userTextSize';

interface Props {
  illustration?: IllustrationName;
  message: string;
  description?: string;
  /** A button for the next step, such as adding the first record. */
  action?: ReactNode;
}

/**
 * Shown instead of an empty list. `<EmptyState illustration="animals"
 * message={t('NO_ANIMAL_FOUND')} />`
 */
export function EmptyState({ illustration, message, description, action }: Props) {
  // With large text, on a phone that is held sideways, and above the phone's keyboard, the picture is
  // hidden. Otherwise, the end of the text would not be visible.
  const largeText = useHasLargeText();
  const sideways = useIsPhoneHeldSideways();
  const keyboardOpen = useIsKeyboardOpen();
  const Picture =
    !largeText && !sideways && !keyboardOpen && illustration && illustrations[illustration];
  return (
    <View style={[styles.empty, keyboardOpen && styles.aboveKeyboard]}>
      {Picture && <Picture width={240} height={180} aria-hidden />}
      <View style={styles.texts}>
        <Text variant="title" style={styles.centred}>
          {message}
        </Text>
        {description ? (
          <Text color={themeColors.quiet} style={styles.centred}>
            {description}
          </Text>
        ) : null}
      </View>
      {action}
    </View>
  );
}

const styles = StyleSheet.create({
  empty: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.edge,
    padding: spacing.edge,
  },
  aboveKeyboard: { justifyContent: 'flex-start' },
  texts: { gap: spacing.s, maxWidth: 320 },
  centred: { textAlign: 'center' },
});
