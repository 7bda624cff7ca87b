import { isSameDay } from 'date-fns/isSameDay';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/Button';
import { joinTexts } from '@/components/capitalization';
import { useCurrentTime } from '@/components/hooks/useCurrentTime';
import { spacing, themeColors } from '@/components/theme';
import { useTranslate } from '@/localization/i18n';
import { DayNumber } from './DayNumber';
import { layoutTasksOfDay } from './dayLayout';
import { CurrentTimeLine, HourGrid } from './HourGrid';
import type { SchedulerViewProps } from './MonthView';
import { MoreTasksChip, TaskChip } from './TaskChip';

const HOUR_LABEL_WIDTH = 60;

/** Shows the tasks of one day in the calendar. The longer a task lasts, the higher its box. */
export function DayView({ day, tasksOf, onMore }: SchedulerViewProps) {
  const t = useTranslate();
  const now = useCurrentTime();
  const tasks = tasksOf(day);
  const { placed, hiddenTasks } = layoutTasksOfDay(tasks);
  return (
    <>
      <View style={styles.head}>
        <DayNumber day={day} weekday style={styles.day} />
        {tasks.length > 1 && (
          <Button
            look="quiet"
            label={joinTexts(tasks.length, t('SCHEDULE_ALERT'))}
            onPress={() => onMore(tasks)}
          />
        )}
      </View>
      <HourGrid labelWidth={HOUR_LABEL_WIDTH} today={isSameDay(day, now)}>
        <View style={styles.tasks}>
          {placed.map(({ task, top, height, left, width }) => (
            <TaskChip
              key={task.id}
              task={task}
              block
              wraps
              style={[styles.task, { top, height, left: `${left}%`, width: `${width}%` }]}
            />
          ))}
          {hiddenTasks.map(({ tasks: others, top, left }) => (
            <MoreTasksChip
              key={top}
              count={others.length}
              onPress={() => onMore(others)}
              style={[styles.more, { top, left: `${left}%` }]}
            />
          ))}
          {isSameDay(day, now) && <CurrentTimeLine dot />}
        </View>
      </HourGrid>
    </>
  );
}

const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 60,
    paddingRight: spacing.s,
    borderBottomWidth: 1,
    borderBottomColor: themeColors.line,
  },
  day: { width: HOUR_LABEL_WIDTH, gap: 2 },
  tasks: { flex: 1 },
  task: { position: 'absolute', paddingVertical: 1 },
  more: { position: 'absolute', right: 0, height: 32, justifyContent: 'center' },
});
