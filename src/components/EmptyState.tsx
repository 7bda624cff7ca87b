import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useLargeText } from './largeText';
import { type SceneName, scenes } from './scenes';
import { Text } from './Text';
import { space, tone } from './theme';

interface Props {
  scene?: SceneName;
  message: string;
  description?: string;
  /** The way on, such as a button that adds the first one. */
  action?: ReactNode;
}

/** Where a list has nothing to show. `<EmptyState scene="animals" message={t('NO_ANIMAL_FOUND')} />` */
export function EmptyState({ scene, message, description, action }: Props) {
  // Large words need its room, and would end under a floating button.
  const Scene = !useLargeText() && scene && scenes[scene];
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
