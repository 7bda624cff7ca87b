import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '../Text';
import { useLargeText } from '../textScale';
import { space } from '../theme';
import { EarTagBadge, type EarTagData } from './EarTag';

interface Props {
  animal: EarTagData;
  /** At the end of the line. */
  children?: ReactNode;
}

/** Begins a card about one animal. `<AnimalHead animal={cow} />` */
export function AnimalCardHeader({ animal, children }: Props) {
  const large = useLargeText();
  return (
    <View style={[styles.head, large && styles.wrapped]}>
      <EarTagBadge animal={animal} />
      <Text variant="title" numberOfLines={1} style={styles.tag}>
        {animal.visualId}
      </Text>
      {children && <View style={large ? styles.below : styles.end}>{children}</View>}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s + 2 },
  wrapped: { flexWrap: 'wrap' },
  below: { width: '100%' },
  tag: { flexShrink: 1, minWidth: 60 },
  end: { marginLeft: 'auto', flexShrink: 1 },
});
