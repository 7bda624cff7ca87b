import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { tone } from '@/components/theme';
import { joinTexts } from '@/components/titleCase';
import { colors } from '@/constants/colors';
import { type CalendarTask, getTaskColor, isTaskCompleted } from '@/core/tasks/calendarTasks';
import { useTranslate } from '@/localization/i18n';
import { getCustomTime } from '@/utils/dates';
import { openTask } from './useTasks';

interface Props {
  task: CalendarTask;
  /** Style of the touch area, which can be larger than the chip. */
  style?: StyleProp<ViewStyle>;
  /** Makes the chip as large as its touch area. */
  block?: boolean;
  /** Shows the whole name on several lines. */
  wraps?: boolean;
}

/** Task in the scheduler: its name on a colour that shows the task's status. */
export function TaskChip({ task, style, block = false, wraps = false }: Props) {
  return (
    <Touchable
      aria-label={`${task.name}, ${getCustomTime(task.start)}`}
      onPress={() => openTask(task)}
      style={[styles.place, style]}
    >
      <View style={[styles.chip, block && styles.block, { backgroundColor: getTaskColor(task) }]}>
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

/** Button such as "3 More" for listing tasks that don't fit into the view. */
export function MoreTasksChip({ count, onPress, style }: MoreProps) {
  const t = useTranslate();
  return (
    <Touchable onPress={onPress} style={[styles.more, style]}>
      <Text variant="tiny" color={tone.link} numberOfLines={1}>
        {joinTexts(count, t('MORE'))}
      </Text>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  place: { justifyContent: 'center', paddingHorizontal: 1 },
  chip: { overflow: 'hidden', paddingHorizontal: 3, paddingVertical: 1, borderRadius: 4 },
  // The white border separates a task from other tasks that it covers.
  block: { flex: 1, borderWidth: 1, borderColor: tone.page, borderRadius: 6 },
  // Cuts a long name off at the edge of the chip. An ellipsis would take the room of two letters.
  line: { width: 400, maxWidth: 400 },
  done: { textDecorationLine: 'line-through' },
  more: { alignItems: 'center' },
});
