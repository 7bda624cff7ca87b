import { scaleBand, scaleLinear } from 'd3-scale';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Line, Path, Svg } from 'react-native-svg';
import { textScale } from '@/platform/textScale';
import { createRoundedBarPath } from '@/utils/barPath';
import { Text } from '../Text';
import { space, tone, typography } from '../theme';

interface Bar {
  label: string;
  value: number;
}

interface Props {
  bars: readonly Bar[];
  /** What the chart shows, for those who don't see it; they hear every bar. */
  label: string;
  /** Follows the numbers: "30L". */
  unit?: string;
  height?: number;
}

const COLOR = '#4CA1F2';
/** Room for half a number above the highest line and below the lowest. */
const INSET = 20;
const RIGHT = 10;
/** Stands in until there is something to show. */
const NOTHING: Bar[] = Array.from({ length: 4 }, () => ({ label: '', value: 0 }));

/** `<Bars label={t('MILK_PRODUCTION')} bars={[{ label: 'Mon', value: 26 }]} unit="L" />` */
export function Bars({ bars, label, unit = '', height = 250 }: Props) {
  const [width, setWidth] = useState(0);
  const shown = bars.length > 0 ? bars : NOTHING;
  const most = Math.ceil(1.1 * Math.max(1, ...shown.map(({ value }) => value)));
  const up = scaleLinear([0, most], [height - INSET, INSET]);
  const across = scaleBand<number>(shown.keys(), [0, Math.max(0, width - RIGHT)])
    .paddingInner(0.3)
    .paddingOuter(0.1);
  const thick = across.bandwidth() * 0.7;
  const ticks = up.ticks(5).map((value) => ({ value, text: `${value}${unit}` }));
  const every = labelStep(shown, across.step());

  return (
    <View
      accessible
      role="img"
      aria-label={`${label}: ${bars.map((bar) => `${bar.label} ${bar.value}${unit}`).join(', ') || 0}`}
      style={styles.chart}
    >
      <View style={{ height }}>
        {/* The longest number gives the axis its width. */}
        <Text variant="label" style={styles.widest}>
          {ticks.reduce((longest, { text }) => (text.length > longest.length ? text : longest), '')}
        </Text>
        {ticks.map(({ value, text }) => (
          <Text key={value} variant="label" style={[styles.tick, { top: up(value) - LINE / 2 }]}>
            {text}
          </Text>
        ))}
      </View>
      <View style={styles.plot} onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
        <Svg aria-hidden width={width} height={height}>
          {ticks.map(({ value }) => (
            <Line
              key={value}
              x1={0}
              x2={width}
              y1={up(value)}
              y2={up(value)}
              stroke={value === 0 ? tone.edge : tone.line}
            />
          ))}
          {shown.map(({ value }, at) => (
            <Path
              // biome-ignore lint/suspicious/noArrayIndexKey: a bar is its place.
              key={at}
              d={createRoundedBarPath(
                (across(at) ?? 0) + (across.bandwidth() - thick) / 2,
                up(value),
                up(0),
                thick,
              )}
              fill={COLOR}
            />
          ))}
        </Svg>
        <View style={styles.labels}>
          {shown.map((bar, at) => (
            <Text
              // biome-ignore lint/suspicious/noArrayIndexKey: a label is its place.
              key={at}
              variant="label"
              numberOfLines={1}
              style={[
                styles.label,
                { left: (across(at) ?? 0) + across.bandwidth() / 2 - LABEL / 2 },
              ]}
            >
              {at % every === 0 ? bar.label : ''}
            </Text>
          ))}
        </View>
      </View>
    </View>
  );
}

const LINE = Number(typography.label.lineHeight);
const LABEL = 120;

/** Where the labels have no room beside each other only every second, third … is written. */
function labelStep(bars: readonly Bar[], step: number) {
  const longest = Math.max(...bars.map(({ label }) => label.length));
  return Math.max(1, Math.ceil((longest * 7 * textScale + 6) / Math.max(step, 1)));
}

const styles = StyleSheet.create({
  chart: { flexDirection: 'row', gap: space.s, overflow: 'hidden' },
  widest: { height: 0, opacity: 0, fontVariant: ['tabular-nums'] },
  tick: { position: 'absolute', right: 0, fontVariant: ['tabular-nums'] },
  plot: { flex: 1 },
  labels: { height: LINE, marginTop: -space.s },
  label: { position: 'absolute', width: LABEL, textAlign: 'center' },
});
