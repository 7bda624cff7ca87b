import { arc, type PieArcDatum, pie } from 'd3-shape';
import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { G, Path, Svg } from 'react-native-svg';
import { colors } from '@/constants/colors';
import { useLargeText } from '../textScale';
import { size } from '../theme';

interface Slice {
  key: string | number;
  amount: number;
  color: string;
}

interface Props {
  /** Those without an amount are left out; without any the ring is grey. */
  slices: readonly Slice[];
  /** The same in words, for those who don't see it. */
  label: string;
  /** Stands in the middle, and below the ring where letters are too large for that. */
  children?: ReactNode;
}

const HEIGHT = 320;
const GAP = 0.02;
const NOTHING: Slice = { key: 'nothing', amount: 1, color: colors.switchButtonDisable };

/** The shares of a whole. `<Ring label={t('INCOME')} slices={shares}>…total…</Ring>` */
export function Ring({ slices, label, children }: Props) {
  const window = useWindowDimensions();
  const large = useLargeText();
  const width = Math.min(window.width, size.column);
  const outer = Math.min(width / 3.7, HEIGHT / 2);
  const inner = (outer * 3.7) / 5.5;
  const shown = slices.filter(({ amount }) => amount > 0);
  const angles = pie<Slice>()
    .sort(null)
    .value(({ amount }) => amount)
    .padAngle(GAP)(shown.length > 0 ? shown : [NOTHING]);
  const draw = arc<PieArcDatum<Slice>>().innerRadius(inner).outerRadius(outer);
  return (
    <View style={styles.ring}>
      <View accessible role="img" aria-label={label}>
        <Svg aria-hidden width={2 * outer} height={2 * outer}>
          <G x={outer} y={outer}>
            {angles.map((angle) => (
              <Path key={angle.data.key} d={draw(angle) ?? ''} fill={angle.data.color} />
            ))}
          </G>
        </Svg>
      </View>
      <View style={[styles.words, !large && [styles.middle, { maxWidth: 2 * inner }]]}>
        {children}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  ring: { minHeight: HEIGHT, alignItems: 'center', justifyContent: 'center' },
  words: { alignItems: 'center' },
  middle: { position: 'absolute', pointerEvents: 'none' },
});
