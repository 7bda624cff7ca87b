import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '../Text';
import { spacing } from '../theme';
import { useHasLargeText } from '../userTextSize';
import { EarTagBadge, type EarTagData } from './EarTag';

interface Props {
  animal: EarTagData;
  /** Content at the end of the header, such as a chip. */
  children?: ReactNode;
}

/**
 * The first line of a card about one animal: its ear tag and its id. `<AnimalCardHeader
 * animal={cow} />`
 */
export function AnimalCardHeader({ animal, children }: Props) {
  const largeText = useHasLargeText();
  return (
    <View style={[styles.head, largeText && styles.wrapped]}>
      <EarTagBadge animal={animal} />
      <Text
        variant="title"
        numberOfLines={2}
        style={children && !largeText ? styles.tagBesideContent : styles.tag}
      >
        {animal.visualId}
      </Text>
      {children && <View style={largeText ? styles.below : styles.end}>{children}</View>}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: spacing.s + 2 },
  wrapped: { flexWrap: 'wrap' },
  below: { width: '100%' },
  tag: { flexShrink: 1 },
  // The tag is more important than the content beside it: if its end were cut off, it could be that
  // of another animal.
  tagBesideContent: { flexShrink: 0, maxWidth: '36%' },
  end: { marginLeft: 'auto', flexShrink: 1 },
});
