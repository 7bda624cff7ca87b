import { FlatList, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { RecordListRow } from '@/components/records/RecordListRow';
import { BottomSheet, type SheetProps } from '@/components/sheets/BottomSheet';
import { runAfterSheetClosed } from '@/components/sheets/sheetQueue';
import { Text } from '@/components/Text';
import { spacing, themeColors } from '@/components/theme';
import { type CalendarTask, isTaskCompleted } from '@/core/tasks/calendarTasks';
import { formatDate, formatDate_DD_MMMM_YYYY, getClockTime } from '@/utils/formatDates';
import { openTask } from './useTasksByDay';

const ROW_HEIGHT = 70;
const HEADER_HEIGHT = 100;

interface Props extends SheetProps {
  tasks: CalendarTask[];
}

/** Bottom sheet that lists the tasks of a day or an hour. Tapping a task opens it. */
export function TaskListSheet({ tasks, ...sheet }: Props) {
  const window = useWindowDimensions();
  return (
    <BottomSheet
      {...sheet}
      title={formatDate_DD_MMMM_YYYY(tasks[0]?.start)}
      height={Math.min(HEADER_HEIGHT + tasks.length * ROW_HEIGHT, window.height * 0.8)}
    >
      <FlatList
        data={tasks}
        keyExtractor={({ id }) => id}
        bounces={false}
        showsVerticalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        renderItem={({ item }) => (
          <RecordListRow
            title={item.name ?? ''}
            done={isTaskCompleted(item)}
            onPress={() => {
              runAfterSheetClosed(() => openTask(item));
              sheet.onClose('button');
            }}
          >
            <View style={styles.when}>
              <Icon name="calendar" size={16} color={themeColors.quiet} />
              <Text variant="caption">{formatDate(item.dueDate)}</Text>
              <Text variant="caption" color={themeColors.title}>
                {getClockTime(item.dueDate)}
              </Text>
            </View>
          </RecordListRow>
        )}
      />
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  when: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs + 2 },
});
