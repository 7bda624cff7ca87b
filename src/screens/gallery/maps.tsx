import { StyleSheet, View } from 'react-native';
import { Outlines } from '@/components/maps/Outlines';
import { RanchMap } from '@/components/maps/RanchMap';
import { radius, tone } from '@/components/theme';
import type { Position } from '@/platform/maps';
import { adjustPadding, calculateBoundingBox, closedRing } from '@/utils/outlines';
import { Section } from './Section';

const meadow: Position[] = [
  [-99.906, 31.492],
  [-99.901, 31.493],
  [-99.9, 31.488],
  [-99.907, 31.487],
];
const paddock: Position[] = [
  [-99.899, 31.493],
  [-99.895, 31.491],
  [-99.898, 31.488],
];
const box = calculateBoundingBox([...meadow, ...paddock]);

export const Maps = () => (
  <Section title="Map">
    <View style={styles.map}>
      <RanchMap label="Map of two pastures" look={{ box, padding: adjustPadding(box) }}>
        <Outlines rings={[closedRing(meadow), closedRing(paddock)]} />
      </RanchMap>
    </View>
  </Section>
);

const styles = StyleSheet.create({
  map: {
    height: 320,
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: tone.line,
    borderRadius: radius.card,
  },
});
