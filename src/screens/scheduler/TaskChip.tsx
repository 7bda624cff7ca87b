import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { tone } from '@/components/theme';
import { joinTexts } from '@/components/titleCase';
import { colors } from '@/constants/colors';
import { type CalendarTask, isDone, taskColor } from '@/core/tasks/calendarTasks';
import { useTranslate } from '@/localization/i18n';
import { getCustomTime } from '@/utils/dates';
import { openTask } from './useTasks';

interface Props {
  task: CalendarTask;
  /** Of all that reacts; the chip itself may be smaller. */
  style?: StyleProp<ViewStyle>;
  /** Fills its place. */
  block?: boolean;
  /** The name takes as many lines as it needs. */
  wraps?: boolean;
}

/** A task in a view of the scheduler: its name, on the colour that tells how it stands. */
export function TaskChip({ task, style, block = false, wraps = false }: Props) {
  return (
    <Touchable
      aria-label={`${task.name}, ${getCustomTime(task.start)}`}
      onPress={() => openTask(task)}
      style={[styles.place, style]}
    >
      <View style={[styles.chip, block && styles.block, { backgroundColor: taskColor(task) }]}>
        <Text
          variant="tiny"
          color={colors.black}
          numberOfLines={wraps ? undefined : 1}
          style={[!wraps && styles.line, isDone(task) && styles.done]}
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

/** "3 More" */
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
  // A white edge tells it from what it covers.
  block: { flex: 1, borderWidth: 1, borderColor: tone.page, borderRadius: 6 },
  // Cut at the edge of the chip: dots would take the room of two letters.
  line: { width: 400, maxWidth: 400 },
  done: { textDecorationLine: 'line-through' },
  more: { alignItems: 'center' },
});
