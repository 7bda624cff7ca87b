import { StyleSheet, View } from 'react-native';
import { getEarTagsByTask } from '@/core/tasks/taskEarTags';
import { useTranslate } from '@/localization/i18n';
import { useActivityTypes, useListWithDeleted } from '@/store/hooks';
import type { Task } from '@/store/rows';
import { useAppSelector } from '@/store/store';
import { calendarDateTime } from '@/utils/dates';
import { ActivityChip } from '../activities/ActivityTile';
import { EarTagStrip } from '../animals/EarTagStrip';
import { useRead } from '../hooks/useRead';
import { Icon } from '../icons/Icon';
import { Card } from '../records/Card';
import { Tile } from '../records/Tile';
import { CardsWidget, EmptyCard, type WidgetProps } from '../records/Widget';
import { Text } from '../Text';
import { Touchable } from '../Touchable';
import { useLargeText } from '../textScale';
import { radius, space, tone } from '../theme';

interface Props extends WidgetProps {
  tasks: readonly Task[];
  onOpen: (task: Task) => unknown;
}

/**
 * Cards for planned tasks, with their date, worker and animals.
 * `<TaskCards title={t('SCHEDULE')} tasks={tasks} onOpen={open} />`
 */
export function TaskCards({ tasks, onOpen, ...widget }: Props) {
  const t = useTranslate();
  const largeText = useLargeText();
  const types = useActivityTypes();
  const durations = useListWithDeleted('TaskEventDuration');
  const workers = useAppSelector(({ worker }) => worker.workers);
  const { data: earTags } = useRead(() => getEarTagsByTask(tasks), 'ear tags', tasks);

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
            <Tile>
              <Icon name="clipboard" color={tone.link} />
            </Tile>
            <View style={styles.texts}>
              <Text variant="title" numberOfLines={largeText ? 3 : 2}>
                {task.name}
              </Text>
              {assigneeText && <Text variant="label">{assigneeText}</Text>}
            </View>
          </View>
          <View style={styles.line}>
            <Icon name="calendar" size={20} color={tone.action} />
            <Text style={styles.texts}>{due}</Text>
          </View>
          {duration && (
            <View style={styles.line}>
              <Icon name="clock" size={20} color={tone.action} />
              <Text style={styles.texts}>{duration}</Text>
            </View>
          )}
        </Touchable>
        {animals.length > 0 && (
          <View style={styles.animals}>
            <EarTagStrip animals={animals} title={task.name ?? undefined} />
          </View>
        )}
      </Card>
    );
  };

  return (
    <CardsWidget
      {...widget}
      items={tasks}
      keyOf={({ id }) => id}
      card={card}
      empty={<EmptyCard illustration="calendar" text={t('NO_SCHEDULAR_TASK')} />}
    />
  );
}

const styles = StyleSheet.create({
  card: { flexGrow: 1, gap: 0, padding: 0, borderColor: tone.edge },
  task: { flexGrow: 1, gap: space.m, padding: space.m, borderRadius: radius.card },
  type: { alignItems: 'flex-end' },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s + 2 },
  texts: { flex: 1 },
  animals: { paddingHorizontal: space.m, paddingBottom: space.m },
});
