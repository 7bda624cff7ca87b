import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { type IllustrationName, illustrations } from './illustrations';
import { Text } from './Text';
import { useLargeText } from './textScale';
import { space, tone } from './theme';

interface Props {
  illustration?: IllustrationName;
  message: string;
  description?: string;
  /** The way on, such as a button that adds the first one. */
  action?: ReactNode;
}

/** Where a list has nothing to show. `<EmptyState scene="animals" message={t('NO_ANIMAL_FOUND')} />` */
export function EmptyState({ illustration: scene, message, description, action }: Props) {
  // Large words need its room, and would end under a floating button.
  const Scene = !useLargeText() && scene && illustrations[scene];
  return (
    <View style={styles.empty}>
      {Scene && <Scene width={240} height={180} aria-hidden />}
      <View style={styles.texts}>
        <Text variant="title" style={styles.centred}>
          {message}
        </Text>
        {description ? (
          <Text color={tone.quiet} style={styles.centred}>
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
    gap: space.edge,
    padding: space.edge,
  },
  texts: { gap: space.s, maxWidth: 320 },
  centred: { textAlign: 'center' },
});
