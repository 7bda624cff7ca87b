import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ActivityTile } from '@/components/activities/ActivityTile';
import { animalCountText } from '@/components/animals/animalCountText';
import { EarTagStrip } from '@/components/animals/EarTagStrip';
import { Button } from '@/components/Button';
import { Header } from '@/components/Header';
import { useAttempt } from '@/components/hooks/useAttempt';
import { useDataVersion } from '@/components/hooks/useDataVersion';
import { useRead } from '@/components/hooks/useRead';
import { IconButton } from '@/components/IconButton';
import { Card } from '@/components/records/Card';
import { Facts } from '@/components/records/Facts';
import { Screen } from '@/components/Screen';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { Text } from '@/components/Text';
import { space, tone } from '@/components/theme';
import { activityById, toActivityKind } from '@/constants/activities';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEvents';
import { DEFAULT_TASK_TYPE_ID, morphStatus } from '@/constants/serverIds';
import { deleteEvent, getMoreItemDetails } from '@/core/tasks/actions';
import { finishTask, taskById } from '@/core/tasks/records';
import { reminderOf } from '@/core/tasks/taskForm';
import { useTranslate } from '@/localization/i18n';
import { toTranslationKey } from '@/localization/translationKey';
import { getOffBoarding } from '@/services/analytics/events';
import { useActivityTypes, useListWithDeleted } from '@/store/hooks';
import { useAppDispatch } from '@/store/store';
import { calendarDateTime } from '@/utils/dates';
import { openRoute, useParams } from '../navigation';
import { openAnimalSelection } from '../openAnimalSelection';
import { useStartActivity } from '../useStartActivity';

const events = OFFBOARDING_EVENT_INFO.calendar_event;

/** How long "done" can be read before the screen closes by itself. */
const READ_MS = 1500;

/** A task of the calendar, to be changed, deleted or done. */
export function TaskScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const { event: given } = useParams('CalendarEvent');
  const fresh = useDataVersion();
  const { data: task = given } = useRead(() => taskById(given.id), given.id, fresh);
  const { data: linked } = useRead(() => getMoreItemDetails(task), given.id, task);
  const activity = useActivityTypes().find(({ sv_id }) => sv_id === Number(task.taskTypeDesc));
  const durations = useListWithDeleted('TaskEventDuration');
  const reminders = useListWithDeleted('TaskEventReminder');
  const { attempt, busy, finish, finished, toast } = useAttempt();
  const { start, sheets } = useStartActivity(t('CANCEL'));
  const [asked, setAsked] = useState<'delete' | 'animals'>();
  const done = finished || task.taskStatusId === morphStatus.COMPLETED;
  const animals = linked?.Cattle ?? [];
  const people = linked?.ApplicationUser ?? [];
  const close = () => setAsked(undefined);

  async function end(place: string, work: () => Promise<unknown>, text: string) {
    if (await attempt(place, work)) finish(text, READ_MS, navigation.goBack);
  }

  const remove = () =>
    end('task: delete', () => dispatch(deleteEvent(task.id)), t('DELETE_EVENT_SUCCESS'));

  const markAsDone = () =>
    end(
      'task: done',
      async () => {
        await finishTask(task.id);
        getOffBoarding(events.event_mark_as_done_click);
      },
      t('MARK_AS_DONE_SUCCESSFULLY'),
    );

  /** What stands for an activity is done by performing it. */
  function perform() {
    if (task.taskTypeId === DEFAULT_TASK_TYPE_ID || !activity) return markAsDone();
    return attempt('task: perform', async () => {
      // A quick finger comes before the animals are read.
      const { Cattle } = linked ?? (await getMoreItemDetails(task));
      if (Cattle.length === 0) return setAsked('animals');
      await start({ activity, animals: Cattle, screenParams: { taskId: task.id } });
    });
  }

  return (
    <Screen
      tinted
      toast={toast}
      header={
        <Header
          title={task.name ?? ''}
          onBack={navigation.goBack}
          right={
            <>
              <IconButton
                icon="delete"
                label={t('DELETE_EVENT')}
                disabled={done || busy}
                onPress={() => {
                  getOffBoarding(events.delete_event_click);
                  setAsked('delete');
                }}
              />
              <IconButton
                icon="edit"
                label={t('EDIT')}
                disabled={done || busy}
                onPress={() => {
                  getOffBoarding(events.edit_event_click);
                  openRoute('CreateEvent', { event: task });
                }}
              />
            </>
          }
        />
      }
      footer={!done && <Button label={t('MARK_AS_DONE')} loading={busy} onPress={perform} />}
    >
      <Card>
        {task.description ? <Text>{task.description}</Text> : null}
        <Facts
          facts={[
            { label: t('DATE_TIME'), value: calendarDateTime(task.dueDate) },
            {
              label: t('DURATION'),
              value: durations.find(({ sv_id }) => sv_id === task.durationId)?.name,
            },
            {
              label: t('REMINDER'),
              value: reminderOf(task, { TaskEventReminder: reminders })?.name,
            },
            people.length > 0 && {
              label: t('ASSIGNED_TO'),
              value: people.map(({ fullName }) => fullName).join(', '),
            },
          ]}
        />
      </Card>
      {activity && (
        <Card>
          <View style={styles.activity}>
            <ActivityTile kind={toActivityKind(activity.sv_id)} />
            <Text variant="item" style={styles.name}>
              {t(toTranslationKey(activity.name))}
            </Text>
          </View>
          {activityById(activity.sv_id) && (
            <Text color={tone.quiet}>
              {t(toTranslationKey(`${activity.activityKey?.toUpperCase()}_EVENT_DESCRIPTION`))}
            </Text>
          )}
          {animals.length > 0 && (
            <>
              <Text variant="item">{animalCountText(t, animals.length)}</Text>
              <EarTagStrip animals={animals} title={task.name ?? undefined} />
            </>
          )}
        </Card>
      )}
      <ConfirmSheet
        open={asked === 'delete'}
        onClose={close}
        warningIcon
        danger
        title={t('DELETE_EVENT')}
        message={t('DELETE_EVENT_MESSAGE')}
        confirmLabel={t('DELETE_ANYWAY')}
        onConfirm={() => void remove()}
      />
      <ConfirmSheet
        open={asked === 'animals'}
        onClose={close}
        warningIcon
        title={t('MARK_AS_DONE_WARNING')}
        message={t('MARK_AS_DONE_WARNING_MESSAGE')}
        confirmLabel={t('NEXT')}
        onConfirm={() => dispatch(openAnimalSelection({ activity, taskId: task.id }))}
      />
      {sheets}
    </Screen>
  );
}

const styles = StyleSheet.create({
  activity: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  name: { flex: 1 },
});
