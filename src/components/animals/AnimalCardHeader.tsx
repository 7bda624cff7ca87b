import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '../Text';
import { spacing } from '../theme';
import { EarTagBadge, type EarTagData } from './EarTag';

interface Props {
  animal: EarTagData;
  /** A chip at the end of the header. It moves to a second line if the first one is too short. */
  children?: ReactNode;
}

/**
 * The first line of a card about one animal: its ear tag and its id. `<AnimalCardHeader
 * animal={cow} />`
 */
export const AnimalCardHeader = ({ animal, children }: Props) => (
  <View style={styles.head}>
    <View style={styles.animal}>
      <EarTagBadge animal={animal} />
      <Text variant="title" style={styles.tag}>
        {animal.visualId}
      </Text>
    </View>
    {children && <View style={styles.end}>{children}</View>}
  </View>
);

const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: spacing.s + 2,
  },
  animal: { flexDirection: 'row', alignItems: 'center', gap: spacing.s + 2, maxWidth: '100%' },
  tag: { flexShrink: 1 },
  end: { maxWidth: '100%' },
});
