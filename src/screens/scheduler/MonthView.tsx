import { ScrollView, StyleSheet, View } from 'react-native';
import { MonthGrid } from '@/components/dates/MonthGrid';
import { themeColors } from '@/components/theme';
import { useTextScale } from '@/components/userTextSize';
import type { CalendarTask } from '@/core/tasks/calendarTasks';
import { DayNumber } from './DayNumber';
import { MoreTasksChip, TaskChip } from './TaskChip';
import type { GetTasksOfDay } from './useTasksByDay';

const MAX_TASKS_PER_DAY = 2;
/**
 * Minimum height of a day in the month view, in points. It fits the day's number, two tasks and the
 * button "3 More".
 */
const MIN_DAY_HEIGHT = 88;
const CHIP_HEIGHT = 19;

export interface SchedulerViewProps {
  /** The calendar shows the month, the week or the day that contains this date. */
  day: Date;
  tasksOf: GetTasksOfDay;
  onDay: (day: Date) => void;
  /**
   * Opens a list of tasks of one day or hour, because the calendar has no room for all of them.
   */
  onMore: (tasks: CalendarTask[]) => void;
}

/** Shows the days of a month in the calendar, each with its first tasks. */
export function MonthView({ day: displayedDay, tasksOf, onDay, onMore }: SchedulerViewProps) {
  const scale = Math.max(1, useTextScale());
  return (
    <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.page}>
      <MonthGrid
        month={displayedDay}
        weekdays="caption"
        day={(day, inMonth) => {
          const tasks = tasksOf(day);
          return (
            <View style={[styles.cell, { minHeight: MIN_DAY_HEIGHT * scale }]}>
              <DayNumber
                day={day}
                faint={!inMonth}
                onPress={() => onDay(day)}
                style={styles.number}
              />
              {tasks.slice(0, MAX_TASKS_PER_DAY).map((task) => (
                <TaskChip key={task.id} task={task} style={{ height: CHIP_HEIGHT * scale }} />
              ))}
              {tasks.length > MAX_TASKS_PER_DAY && (
                <MoreTasksChip
                  count={tasks.length - MAX_TASKS_PER_DAY}
                  onPress={() => onMore(tasks)}
                  style={styles.more}
                />
              )}
            </View>
          );
        }}
      />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { flexGrow: 1, paddingBottom: 96 },
  cell: {
    flex: 1,
    overflow: 'hidden',
    // Draws the lower line of a day over the upper line of the day below, so that only one line is
    // visible.
    marginBottom: -1,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderRightWidth: 1,
    borderColor: themeColors.line,
  },
  number: { minHeight: 30 },
  more: { flex: 1, minHeight: 18 },
});
