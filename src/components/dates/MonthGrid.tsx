import { addDays } from 'date-fns/addDays';
import { differenceInCalendarWeeks } from 'date-fns/differenceInCalendarWeeks';
import { endOfMonth } from 'date-fns/endOfMonth';
import { isSameMonth } from 'date-fns/isSameMonth';
import { startOfMonth } from 'date-fns/startOfMonth';
import { startOfWeek } from 'date-fns/startOfWeek';
import { Fragment, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { type Device, device } from '@/platform/device';
import { getOnlyShortMonth } from '@/utils/formatDates';
import { Text } from '../Text';
import { spacing, type Typography } from '../theme';
import { useHasLargeText } from '../userTextSize';

interface Props {
  /** Any day of the month to show. */
  month: Date;
  /** The first day of the week, 0 for Sunday. The default is that of the device's region. */
  weekStartsOn?: Device['weekStartsOn'];
  /** The number of weeks to show. The default is the number of weeks in the month. */
  weeks?: number;
  /**
   * Renders one day. `inMonth` is false for days of the previous and next month in the first and
   * last week.
   */
  day: (day: Date, inMonth: boolean) => ReactNode;
  /** Text style of the weekdays' names. */
  weekdays?: Typography;
}

/**
 * The days of a month in a grid, below the names of the weekdays.
 * `<MonthGrid month={month} day={(day) => …} />`
 */
export function MonthGrid({
  month,
  weekStartsOn = device.weekStartsOn,
  weeks = differenceInCalendarWeeks(endOfMonth(month), startOfMonth(month), { weekStartsOn }) + 1,
  day,
  weekdays = 'label',
}: Props) {
  const nameLength = useHasLargeText() ? 2 : 3;
  const first = startOfWeek(startOfMonth(month), { weekStartsOn });
  const week = (at: number) =>
    Array.from({ length: 7 }, (_, index) => addDays(first, at * 7 + index));
  return (
    <>
      <View style={styles.week} aria-hidden>
        {week(0).map((date) => (
          <Text key={date.getDay()} variant={weekdays} numberOfLines={1} style={styles.weekday}>
            {getOnlyShortMonth(date).slice(0, nameLength)}
          </Text>
        ))}
      </View>
      {Array.from({ length: weeks }, (_, at) => (
        <View key={week(at)[0]?.getTime()} style={[styles.week, styles.days]}>
          {week(at).map((date) => (
            <Fragment key={date.getTime()}>{day(date, isSameMonth(date, month))}</Fragment>
          ))}
        </View>
      ))}
    </>
  );
}

const styles = StyleSheet.create({
  week: { flexDirection: 'row' },
  // If the calendar has more height than it needs, all weeks share the additional height.
  days: { flexGrow: 1 },
  weekday: { flex: 1, textAlign: 'center', paddingVertical: spacing.xs },
});
