import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { joinTexts } from '@/components/capitalization';
import { useCurrentTime } from '@/components/hooks/useCurrentTime';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { themeColors } from '@/components/theme';
import { colors } from '@/constants/colors';
import { type CalendarTask, getTaskColor, isTaskCompleted } from '@/core/tasks/calendarTasks';
import { useTranslate } from '@/localization/i18n';
import { getCustomTime } from '@/utils/formatDates';
import { openTask } from './useTasksByDay';

interface Props {
  task: CalendarTask;
  /**
   * Style of the area in which the task reacts to touches. It can be larger than the visible box.
   */
  style?: StyleProp<ViewStyle>;
  /** True if the task's coloured box fills the whole area that reacts to touches. */
  block?: boolean;
  /** True if a long task name continues on further lines. Otherwise, it is cut off. */
  wraps?: boolean;
}

/**
 * Coloured box with the name of a task in the calendar. The colour shows the status of the task.
 */
export function TaskChip({ task, style, block = false, wraps = false }: Props) {
  const now = new Date(useCurrentTime());
  return (
    <Touchable
      aria-label={`${task.name}, ${getCustomTime(task.start)}`}
      onPress={() => openTask(task)}
      style={[styles.place, style]}
    >
      <View
        style={[styles.chip, block && styles.block, { backgroundColor: getTaskColor(task, now) }]}
      >
        <Text
          variant="tiny"
          color={colors.black}
          numberOfLines={wraps ? undefined : 1}
          style={[!wraps && styles.line, isTaskCompleted(task) && styles.done]}
        >
          {task.name}
        </Text>
      </View>
    </Touchable>
  );
}

interface MoreProps {
  count: number;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
}

/** Button such as "3 More", which lists the tasks that don't fit into the calendar. */
export function MoreTasksChip({ count, onPress, style }: MoreProps) {
  const t = useTranslate();
  return (
    <Touchable onPress={onPress} style={[styles.more, style]}>
      <Text fixed variant="tiny" color={themeColors.link} numberOfLines={1}>
        {joinTexts(count, t('MORE'))}
      </Text>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  place: { justifyContent: 'center', paddingHorizontal: 1 },
  chip: { overflow: 'hidden', paddingHorizontal: 3, paddingVertical: 1, borderRadius: 4 },
  // The white border separates a task in the calendar from other tasks that it covers.
  block: { flex: 1, borderWidth: 1, borderColor: themeColors.page, borderRadius: 6 },
  // Cuts off a long task name without an ellipsis, which would take the room of two letters.
  line: { width: 400, maxWidth: 400 },
  done: { textDecorationLine: 'line-through' },
  more: { alignItems: 'center' },
});
