import { scaleBand, scaleLinear } from 'd3-scale';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Line, Path, Svg } from 'react-native-svg';
import { createRoundedBarPath } from '@/components/charts/chartBarPath';
import { Text } from '../Text';
import { spacing, themeColors } from '../theme';
import { useTextScale } from '../userTextSize';

interface Bar {
  label: string;
  value: number;
}

interface Props {
  bars: readonly Bar[];
  /** Describes the chart for screen readers, which also read the value of every bar. */
  label: string;
  /** The unit after each number, such as "L" in "30L". */
  unit?: string;
  height?: number;
}

const COLOR = '#4CA1F2';
/**
 * Space in points above the highest grid line and below the lowest one, so that the numbers beside
 * these lines are not cut off.
 */
const INSET = 20;
const RIGHT_MARGIN = 10;
/** Empty bars that are shown while there is no data. */
const EMPTY_BARS: Bar[] = Array.from({ length: 4 }, () => ({ label: '', value: 0 }));

/**
 * A bar chart. `<BarChart label={t('MILK_PRODUCTION')} bars={[{ label: 'Mon', value: 26 }]}
 * unit="L" />`
 */
export function BarChart({ bars, label, unit = '', height = 250 }: Props) {
  const [width, setWidth] = useState(0);
  const textScale = useTextScale();
  const labelHeight = LABEL_HEIGHT * textScale;
  const visibleBars = bars.length > 0 ? bars : EMPTY_BARS;
  const maximum = Math.ceil(1.1 * Math.max(1, ...visibleBars.map(({ value }) => value)));
  const yScale = scaleLinear([0, maximum], [height - INSET, INSET]);
  const xScale = scaleBand<number>(visibleBars.keys(), [0, Math.max(0, width - RIGHT_MARGIN)])
    .paddingInner(0.3)
    .paddingOuter(0.1);
  const barWidth = xScale.bandwidth() * 0.7;
  const ticks = yScale.ticks(5).map((value) => ({ value, text: `${value}${unit}` }));
  const labelInterval = findLabelInterval(visibleBars, xScale.step() / textScale);

  return (
    <View
      accessible
      role="img"
      aria-label={`${label}: ${bars.map((bar) => `${bar.label} ${bar.value}${unit}`).join(', ') || 0}`}
      style={styles.chart}
    >
      <View style={{ height }}>
        {/* An invisible copy of the longest number, which gives the axis its width. */}
        <Text variant="label" style={styles.widest}>
          {ticks.reduce((longest, { text }) => (text.length > longest.length ? text : longest), '')}
        </Text>
        {ticks.map(({ value, text }) => (
          <Text
            key={value}
            variant="label"
            style={[styles.tick, { top: yScale(value) - labelHeight / 2 }]}
          >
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
              y1={yScale(value)}
              y2={yScale(value)}
              stroke={value === 0 ? themeColors.edge : themeColors.line}
            />
          ))}
          {visibleBars.map(({ value }, at) => (
            <Path
              // biome-ignore lint/suspicious/noArrayIndexKey: bars have no id and keep their order.
              key={at}
              d={createRoundedBarPath(
                (xScale(at) ?? 0) + (xScale.bandwidth() - barWidth) / 2,
                yScale(value),
                yScale(0),
                barWidth,
              )}
              fill={COLOR}
            />
          ))}
        </Svg>
        <View style={[styles.labels, { height: labelHeight }]}>
          {visibleBars.map((bar, at) => (
            <Text
              // biome-ignore lint/suspicious/noArrayIndexKey: labels have no id and keep their order.
              key={at}
              variant="label"
              numberOfLines={1}
              style={[
                styles.label,
                { left: (xScale(at) ?? 0) + xScale.bandwidth() / 2 - LABEL_WIDTH / 2 },
              ]}
            >
              {at % labelInterval === 0 ? bar.label : ''}
            </Text>
          ))}
        </View>
      </View>
    </View>
  );
}

/** Line height of the labels at the normal text size. */
const LABEL_HEIGHT = 16;
const LABEL_WIDTH = 120;

/**
 * Returns 1 if the labels of all bars fit beside each other, 2 if only every second label fits, and
 * so on. `barDistance` is the distance between two bars at the normal text size.
 */
function findLabelInterval(bars: readonly Bar[], barDistance: number) {
  const longest = Math.max(...bars.map(({ label }) => label.length));
  return Math.max(1, Math.ceil((longest * 7 + 6) / Math.max(barDistance, 1)));
}

const styles = StyleSheet.create({
  chart: { flexDirection: 'row', gap: spacing.s, overflow: 'hidden' },
  widest: { height: 0, opacity: 0, fontVariant: ['tabular-nums'] },
  tick: { position: 'absolute', right: 0, fontVariant: ['tabular-nums'] },
  plot: { flex: 1 },
  labels: { marginTop: -spacing.s },
  label: { position: 'absolute', width: LABEL_WIDTH, textAlign: 'center' },
});
