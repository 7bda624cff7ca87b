import { StyleSheet, View } from 'react-native';
import { getEarTagsByTask } from '@/core/tasks/taskLinks';
import { useTranslate } from '@/localization/i18n';
import { useActivityTypes, useChoiceListWithDeleted } from '@/store/ranchDataHooks';
import type { Task } from '@/store/recordTypes';
import { useAppSelector } from '@/store/store';
import { calendarDateTime } from '@/utils/formatDates';
import { ActivityChip } from '../activities/ActivityIcon';
import { EarTagsOfAnimals } from '../animals/EarTagsOfAnimals';
import { useLocalData } from '../hooks/useLocalData';
import { Icon } from '../icons/Icon';
import { Card } from '../records/Card';
import {
  CardCarouselSection,
  type DashboardSectionProps,
  EmptyCard,
} from '../records/DashboardSection';
import { IconBackground } from '../records/IconBackground';
import { Text } from '../Text';
import { Touchable } from '../Touchable';
import { cornerRadius, spacing, themeColors } from '../theme';
import { useHasLargeText } from '../userTextSize';

interface Props extends DashboardSectionProps {
  tasks: readonly Task[];
  onOpen: (task: Task) => unknown;
}

/**
 * Cards for planned tasks, with their date, worker and animals.
 * `<TaskCards title={t('SCHEDULE')} tasks={tasks} onOpen={open} />`
 */
export function TaskCards({ tasks, onOpen, ...widget }: Props) {
  const t = useTranslate();
  const largeText = useHasLargeText();
  const types = useActivityTypes();
  const durations = useChoiceListWithDeleted('TaskEventDuration');
  const workers = useAppSelector(({ worker }) => worker.workers);
  const { data: earTags } = useLocalData(() => getEarTagsByTask(tasks), 'ear tags', tasks);

  const assignee = ({ children }: Task) => {
    const link = children.find(({ entityName }) => entityName === 'ApplicationUser');
    if (!link) return undefined;
    const name = workers.find(({ sv_id }) => sv_id === link.entityId)?.fullName;
    return name ? `${t('ASSIGNE_TO')} ${name}` : t('ASSIGNE_TO_YOU');
  };

  const card = (task: Task) => {
    const type = types.find(({ sv_id }) => sv_id === Number(task.taskTypeDesc));
    const duration = durations.find(({ sv_id }) => sv_id === task.durationId)?.name;
    const due = calendarDateTime(task.dueDate);
    const assigneeText = assignee(task);
    const animals = earTags?.get(task.id) ?? [];
    return (
      <Card style={styles.card}>
        <Touchable onPress={() => onOpen(task)} style={styles.task}>
          {type && (
            <View style={styles.type}>
              <ActivityChip type={type} />
            </View>
          )}
          <View style={styles.line}>
            <IconBackground>
              <Icon name="clipboard" color={themeColors.link} />
            </IconBackground>
            <View style={styles.texts}>
              <Text variant="title" numberOfLines={largeText ? 3 : 2}>
                {task.name}
              </Text>
              {assigneeText && <Text variant="label">{assigneeText}</Text>}
            </View>
          </View>
          <View style={styles.line}>
            <Icon name="calendar" size={20} color={themeColors.action} />
            <Text style={styles.texts}>{due}</Text>
          </View>
          {duration && (
            <View style={styles.line}>
              <Icon name="clock" size={20} color={themeColors.action} />
              <Text style={styles.texts}>{duration}</Text>
            </View>
          )}
        </Touchable>
        {animals.length > 0 && (
          <View style={styles.animals}>
            <EarTagsOfAnimals animals={animals} maxTags={2} title={task.name ?? undefined} />
          </View>
        )}
      </Card>
    );
  };

  return (
    <CardCarouselSection
      {...widget}
      items={tasks}
      keyOf={({ id }) => id}
      card={card}
      empty={<EmptyCard illustration="calendar" text={t('NO_SCHEDULAR_TASK')} />}
    />
  );
}

const styles = StyleSheet.create({
  card: { flexGrow: 1, gap: 0, padding: 0, borderColor: themeColors.edge },
  task: { flexGrow: 1, gap: spacing.m, padding: spacing.m, borderRadius: cornerRadius.card },
  type: { flexDirection: 'row', justifyContent: 'flex-end' },
  line: { flexDirection: 'row', alignItems: 'center', gap: spacing.s + 2 },
  texts: { flex: 1 },
  animals: { alignItems: 'center', paddingHorizontal: spacing.m, paddingBottom: spacing.m },
});
