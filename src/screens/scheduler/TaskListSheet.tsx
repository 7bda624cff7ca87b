import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { RecordListRow } from '@/components/records/RecordListRow';
import { BottomSheet, type SheetProps } from '@/components/sheets/BottomSheet';
import { runAfterSheetClosed } from '@/components/sheets/sheetQueue';
import { Text } from '@/components/Text';
import { spacing, themeColors } from '@/components/theme';
import { type CalendarTask, isTaskCompleted } from '@/core/tasks/calendarTasks';
import { formatDate, formatDate_DD_MMMM_YYYY, getClockTime } from '@/utils/formatDates';
import { openTask } from './useTasksByDay';

interface Props extends SheetProps {
  tasks: CalendarTask[];
}

/** Bottom sheet that lists the tasks of a day or an hour. Tapping a task opens it. */
export function TaskListSheet({ tasks, ...sheet }: Props) {
  return (
    <BottomSheet {...sheet} title={formatDate_DD_MMMM_YYYY(tasks[0]?.start)}>
      {tasks.map((task) => (
        <RecordListRow
          key={task.id}
          title={task.name ?? ''}
          done={isTaskCompleted(task)}
          onPress={() => {
            runAfterSheetClosed(() => openTask(task));
            sheet.onClose('button');
          }}
        >
          <View style={styles.when}>
            <Icon name="calendar" size={16} color={themeColors.quiet} />
            <Text variant="caption">{formatDate(task.dueDate)}</Text>
            <Text variant="caption" color={themeColors.title}>
              {getClockTime(task.dueDate)}
            </Text>
          </View>
        </RecordListRow>
      ))}
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  when: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs + 2 },
});
