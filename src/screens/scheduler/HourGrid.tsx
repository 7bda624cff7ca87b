import { type ReactNode, useEffect, useRef } from 'react';
import { ScrollView, type ScrollViewInstance, StyleSheet, View } from 'react-native';
import { useCurrentTime } from '@/components/hooks/useCurrentTime';
import { Text } from '@/components/Text';
import { spacing, themeColors, typography } from '@/components/theme';
import { useHasLargeText } from '@/components/userTextSize';
import { browserTextScale } from '@/platform/browserTextScale';
import { getClockTime } from '@/utils/formatDates';
import { DAY_HEIGHT, HOUR_HEIGHT } from './dayLayout';

const hours = Array.from({ length: 24 }, (_, hour) => hour);
/**
 * The first visible hour when the calendar's day or week view opens. If the view contains today, it
 * scrolls to the current time instead.
 */
const FIRST_VISIBLE_HOUR = 7;
const LARGE_TEXT_LABEL_WIDTH = 68;

interface Props {
  /** Width of the column with the hours, in points. */
  labelWidth: number;
  /** True if the view contains today. It then scrolls to the hour before the current time. */
  today: boolean;
  children: ReactNode;
}

/** Returns the width of the column with the hours, which is larger for large text. */
export const getHourLabelWidth = (normalWidth: number, large: boolean) =>
  large ? Math.max(LARGE_TEXT_LABEL_WIDTH, normalWidth) : normalWidth;

/**
 * Scrollable background of the calendar's day and week view, with a line for each hour. The
 * children are drawn beside the column with the hours.
 */
export function HourGrid({ labelWidth, today, children }: Props) {
  const scroll = useRef<ScrollViewInstance>(null);
  const large = useHasLargeText();
  useEffect(() => {
    const hour = today ? Math.max(0, new Date().getHours() - 1) : FIRST_VISIBLE_HOUR;
    scroll.current?.scrollTo({ y: hour * HOUR_HEIGHT, animated: false });
  }, [today]);
  return (
    <ScrollView
      ref={scroll}
      // Lets users scroll the calendar with the keyboard even if it contains no task.
      tabIndex={0}
      showsVerticalScrollIndicator={false}
      style={styles.page}
      contentContainerStyle={styles.content}
    >
      <View style={[styles.labels, { width: getHourLabelWidth(labelWidth, large) }]} aria-hidden>
        {hours.map((hour) => (
          <View key={hour} style={styles.hour}>
            <Text variant="tiny" numberOfLines={2} style={styles.label}>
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

/** Horizontal line in the calendar at the current time. `dot` adds a dot at its left end. */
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
  labels: { borderRightWidth: 1, borderRightColor: themeColors.line },
  hour: { height: HOUR_HEIGHT, borderBottomWidth: 1, borderBottomColor: themeColors.line },
  label: {
    paddingLeft: 2,
    paddingTop: spacing.xs,
    fontFamily: typography.label.fontFamily,
    // Large text needs two lines for an hour. They must be closer to each other than to the next hour.
    lineHeight: 12 * browserTextScale,
    letterSpacing: -0.4,
  },
  days: { flex: 1, flexDirection: 'row', height: DAY_HEIGHT },
  lines: { ...StyleSheet.absoluteFill },
  now: {
    position: 'absolute',
    left: 0,
    right: 0,
    height: 2,
    backgroundColor: themeColors.danger,
    pointerEvents: 'none',
  },
  dot: { width: 8, height: 8, marginTop: -3, borderRadius: 4, backgroundColor: themeColors.danger },
});
