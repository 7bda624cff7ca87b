import { arc, type PieArcDatum, pie } from 'd3-shape';
import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { G, Path, Svg } from 'react-native-svg';
import { colors } from '@/constants/colors';
import { useIsPhoneHeldSideways } from '@/platform/heldSideways';
import { size } from '../theme';
import { useHasLargeText } from '../userTextSize';

interface Slice {
  key: string | number;
  amount: number;
  color: string;
}

interface Props {
  /**
   * The slices of the ring. Slices with amount 0 are skipped. Without any slice, the ring is grey.
   */
  slices: readonly Slice[];
  /** Describes the chart for screen readers. */
  label: string;
  /** The text inside the ring. Large text is shown below the ring instead. */
  children?: ReactNode;
}

const HEIGHT = 320;
/** Height on a phone that is held sideways, so that the whole ring is visible at once. */
const HEIGHT_SIDEWAYS = 160;
const GAP = 0.02;
const GREY_RING: Slice = { key: 'nothing', amount: 1, color: colors.switchButtonDisable };

/**
 * A ring chart that shows the shares of a total. `<RingChart label={t('INCOME')}
 * slices={shares}>…total…</RingChart>`
 */
export function RingChart({ slices, label, children }: Props) {
  const window = useWindowDimensions();
  const largeText = useHasLargeText();
  const width = Math.min(window.width, size.column);
  const height = useIsPhoneHeldSideways() ? HEIGHT_SIDEWAYS : HEIGHT;
  // A whole number, because browsers cut off the last pixel of a drawing with a fractional size.
  const outer = Math.floor(Math.min(width / 3.7, height / 2));
  const inner = (outer * 3.7) / 5.5;
  const visibleSlices = slices.filter(({ amount }) => amount > 0);
  const angles = pie<Slice>()
    .sort(null)
    .value(({ amount }) => amount)
    .padAngle(GAP)(visibleSlices.length > 0 ? visibleSlices : [GREY_RING]);
  const draw = arc<PieArcDatum<Slice>>().innerRadius(inner).outerRadius(outer);
  return (
    <View style={[styles.ring, { minHeight: height }]}>
      <View accessible role="img" aria-label={label}>
        <Svg aria-hidden width={2 * outer} height={2 * outer}>
          <G x={outer} y={outer}>
            {angles.map((angle) => (
              <Path key={angle.data.key} d={draw(angle) ?? ''} fill={angle.data.color} />
            ))}
          </G>
        </Svg>
      </View>
      <View style={[styles.text, !largeText && [styles.inside, { maxWidth: 2 * inner }]]}>
        {children}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  ring: { alignItems: 'center', justifyContent: 'center' },
  text: { alignItems: 'center' },
  inside: { position: 'absolute', pointerEvents: 'none' },
});
