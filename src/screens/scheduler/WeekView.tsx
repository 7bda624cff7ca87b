import { addDays } from 'date-fns/addDays';
import { isSameDay } from 'date-fns/isSameDay';
import { StyleSheet, View } from 'react-native';
import { useCurrentTime } from '@/components/hooks/useCurrentTime';
import { themeColors } from '@/components/theme';
import { useHasLargeText } from '@/components/userTextSize';
import { getPeriodOfWeek } from '@/core/tasks/calendarTasks';
import { DayNumber } from './DayNumber';
import { groupTasksByHour, HOUR_HEIGHT } from './dayLayout';
import { CurrentTimeLine, getHourLabelWidth, HourGrid } from './HourGrid';
import type { SchedulerViewProps } from './MonthView';
import { MoreTasksChip, TaskChip } from './TaskChip';

const HOUR_LABEL_WIDTH = 52;

/** Shows the days of a week in the calendar, with the first task of each hour. */
export function WeekView({ day: displayedDay, tasksOf, onDay, onMore }: SchedulerViewProps) {
  const labelWidth = getHourLabelWidth(HOUR_LABEL_WIDTH, useHasLargeText());
  const now = useCurrentTime();
  const [first] = getPeriodOfWeek(displayedDay);
  const days = Array.from({ length: 7 }, (_, at) => addDays(first, at));
  return (
    <>
      <View style={[styles.head, { paddingLeft: labelWidth }]}>
        {days.map((day) => (
          <DayNumber
            key={day.getDay()}
            day={day}
            weekday
            onPress={() => onDay(day)}
            style={styles.day}
          />
        ))}
      </View>
      <HourGrid labelWidth={HOUR_LABEL_WIDTH} today={days.some((day) => isSameDay(day, now))}>
        {days.map((day) => (
          <View key={day.getDay()} style={styles.column}>
            {[...groupTasksByHour(tasksOf(day))].map(([hour, tasks]) => (
              <View key={hour} style={[styles.hour, { top: hour * HOUR_HEIGHT }]}>
                {tasks[0] && <TaskChip task={tasks[0]} style={styles.half} />}
                {tasks.length > 1 && (
                  <MoreTasksChip
                    count={tasks.length - 1}
                    onPress={() => onMore(tasks)}
                    style={[styles.half, styles.more]}
                  />
                )}
              </View>
            ))}
            {isSameDay(day, now) && <CurrentTimeLine />}
          </View>
        ))}
      </HourGrid>
    </>
  );
}

const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    borderBottomWidth: 1,
    borderBottomColor: themeColors.line,
  },
  day: { flex: 1, minHeight: 60, gap: 2 },
  column: { flex: 1, borderRightWidth: 1, borderRightColor: themeColors.line },
  hour: { position: 'absolute', left: 0, right: 0, height: HOUR_HEIGHT, overflow: 'hidden' },
  half: { flex: 1 },
  more: { justifyContent: 'flex-start' },
});
