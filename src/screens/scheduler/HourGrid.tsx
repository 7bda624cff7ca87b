import { type ReactNode, useEffect, useRef } from 'react';
import { ScrollView, type ScrollViewInstance, StyleSheet, View } from 'react-native';
import { useCurrentTime } from '@/components/hooks/useCurrentTime';
import { Text } from '@/components/Text';
import { useLargeText } from '@/components/textScale';
import { space, tone, typography } from '@/components/theme';
import { getClockTime } from '@/utils/dates';
import { DAY_HEIGHT, HOUR_HEIGHT } from './dayLayout';

const hours = Array.from({ length: 24 }, (_, hour) => hour);
/** Where a day begins that isn't today. */
const MORNING = 7;
const LARGE = 68;

interface Props {
  /** Width of the hours' names. */
  labels: number;
  /** Today is among the days: the page opens a little before now. */
  today: boolean;
  children: ReactNode;
}

/** Large letters take two lines: the hour, and below it the half of the day. */
export const hourLabelWidth = (usual: number, large: boolean) =>
  large ? Math.max(LARGE, usual) : usual;

/** The hours from midnight to midnight, beside them the days that are drawn on them. */
export function HourGrid({ labels, today, children }: Props) {
  const scroll = useRef<ScrollViewInstance>(null);
  const large = useLargeText();
  useEffect(() => {
    const hour = today ? Math.max(0, new Date().getHours() - 1) : MORNING;
    scroll.current?.scrollTo({ y: hour * HOUR_HEIGHT, animated: false });
  }, [today]);
  return (
    <ScrollView
      ref={scroll}
      // Keys move the day also while nothing is planned in it.
      tabIndex={0}
      showsVerticalScrollIndicator={false}
      style={styles.page}
      contentContainerStyle={styles.content}
    >
      <View style={[styles.labels, { width: hourLabelWidth(labels, large) }]} aria-hidden>
        {hours.map((hour) => (
          <View key={hour} style={styles.hour}>
            <Text variant="tiny" numberOfLines={large ? 2 : 1} style={styles.label}>
              {getClockTime(new Date(2000, 0, 1, hour))}
            </Text>
          </View>
        ))}
      </View>
      <View style={styles.days}>
        <View style={styles.lines}>
          {hours.map((hour) => (
            <View key={hour} style={styles.hour} />
          ))}
        </View>
        {children}
      </View>
    </ScrollView>
  );
}

/** Where today has arrived; a line across a whole page begins with a dot. */
export function CurrentTimeLine({ dot = false }) {
  const now = new Date(useCurrentTime());
  return (
    <View style={[styles.now, { top: now.getHours() * HOUR_HEIGHT + now.getMinutes() }]}>
      {dot && <View style={styles.dot} />}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { flexDirection: 'row', paddingBottom: 96 },
  labels: { borderRightWidth: 1, borderRightColor: tone.line },
  hour: { height: HOUR_HEIGHT, borderBottomWidth: 1, borderBottomColor: tone.line },
  label: {
    paddingLeft: 2,
    paddingTop: space.xs,
    fontFamily: typography.label.fontFamily,
    letterSpacing: -0.4,
  },
  days: { flex: 1, flexDirection: 'row', height: DAY_HEIGHT },
  lines: { ...StyleSheet.absoluteFill },
  now: {
    position: 'absolute',
    left: 0,
    right: 0,
    height: 2,
    backgroundColor: tone.danger,
    pointerEvents: 'none',
  },
  dot: { width: 8, height: 8, marginTop: -3, borderRadius: 4, backgroundColor: tone.danger },
});
