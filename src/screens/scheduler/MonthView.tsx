import { ScrollView, StyleSheet, View } from 'react-native';
import { MonthGrid } from '@/components/dates/MonthGrid';
import { useTextScale } from '@/components/textScale';
import { tone } from '@/components/theme';
import type { CalendarTask } from '@/core/tasks/calendarTasks';
import { DayNumber } from './DayNumber';
import { MoreTasksChip, TaskChip } from './TaskChip';
import type { GetTasksOfDay } from './useTasks';

/** How many tasks a day has room for. */
const MOST = 2;
/** A number, two tasks and "3 More". */
const LEAST = 88;
const CHIP = 19;

export interface SchedulerViewProps {
  /** The month, the week or the day in which this lies is shown. */
  day: Date;
  tasksOf: GetTasksOfDay;
  onDay: (day: Date) => void;
  /** Asked to list tasks for which there is no room. */
  onMore: (tasks: CalendarTask[]) => void;
}

/** A month with the first tasks of each day. */
export function MonthView({ day: shown, tasksOf, onDay, onMore }: SchedulerViewProps) {
  const scale = Math.max(1, useTextScale());
  return (
    <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.page}>
      <MonthGrid
        month={shown}
        weekdays="caption"
        day={(day, inMonth) => {
          const tasks = tasksOf(day);
          return (
            <View style={[styles.cell, { minHeight: LEAST * scale }]}>
              <DayNumber
                day={day}
                faint={!inMonth}
                onPress={() => onDay(day)}
                style={styles.number}
              />
              {tasks.slice(0, MOST).map((task) => (
                <TaskChip key={task.id} task={task} style={{ height: CHIP * scale }} />
              ))}
              {tasks.length > MOST && (
                <MoreTasksChip
                  count={tasks.length - MOST}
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
    // Two cells share the line between them.
    marginBottom: -1,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderRightWidth: 1,
    borderColor: tone.line,
  },
  number: { minHeight: 30 },
  more: { flex: 1, minHeight: 18 },
});
