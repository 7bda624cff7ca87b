import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ActivityIcon } from '@/components/activities/ActivityIcon';
import { animalCountText } from '@/components/animals/animalCountText';
import { EarTagsOfAnimals } from '@/components/animals/EarTagsOfAnimals';
import { Button } from '@/components/Button';
import { Header } from '@/components/Header';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { useLocalData, useLocalDataVersion } from '@/components/hooks/useLocalData';
import { IconButton } from '@/components/IconButton';
import { Card } from '@/components/records/Card';
import { FactTable } from '@/components/records/FactTable';
import { Screen } from '@/components/Screen';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { Text } from '@/components/Text';
import { spacing, themeColors } from '@/components/theme';
import {
  ACTIVITY_TYPE_ID,
  findActivityKindById,
  getActivityKindOrTreatment,
} from '@/constants/activityKinds';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import { DEFAULT_TASK_TYPE_ID, morphStatus } from '@/constants/tasks';
import { AnimalManager } from '@/core/animals/tableManager';
import { findReminderOption } from '@/core/tasks/eventFormValues';
import {
  completeTask,
  createDeletedTaskError,
  deleteEvent,
  getTaskByLocalId,
} from '@/core/tasks/storedTasks';
import { WorkerManager } from '@/core/workers/tableManager';
import { useTranslate } from '@/localization/i18n';
import { toTranslationKey } from '@/localization/translationKey';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import { useActivityTypes, useChoiceListWithDeleted } from '@/store/ranchDataHooks';
import type { Task } from '@/store/recordTypes';
import { useAppDispatch } from '@/store/store';
import { calendarDateTime } from '@/utils/formatDates';
import { openRoute, useParams } from '../navigation';
import { openHerdListForSelection } from '../openHerdListForSelection';
import { openPastureListForSelection } from '../openPastureListForSelection';
import { useStartActivity } from '../useStartActivity';

const linkedServerIds = ({ children }: Task, entityType: string) =>
  children.filter(({ entityName }) => entityName === entityType).map(({ entityId }) => entityId);

/** Returns the animals and the workers that a task is linked to. */
const getMoreItemDetails = async (task: Task) => ({
  Cattle: await AnimalManager.byServerIds(linkedServerIds(task, 'Cattle')),
  ApplicationUser: await WorkerManager.byServerIds(linkedServerIds(task, 'ApplicationUser')),
});

const events = OFFBOARDING_EVENT_INFO.calendar_event;

/** How long the success message is shown before the screen closes, in milliseconds. */
const CLOSE_DELAY_MS = 1500;

/** Screen of a task, where users can complete, edit or delete it. */
export function TaskDetailsScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const { event: initialTask } = useParams('CalendarEvent');
  const dataVersion = useLocalDataVersion();
  const { data: task = initialTask } = useLocalData(
    () => getTaskByLocalId(initialTask.id),
    initialTask.id,
    dataVersion,
  );
  const { data: linked } = useLocalData(() => getMoreItemDetails(task), initialTask.id, task);
  const activity = useActivityTypes().find(({ sv_id }) => sv_id === Number(task.taskTypeDesc));
  const durations = useChoiceListWithDeleted('TaskEventDuration');
  const reminders = useChoiceListWithDeleted('TaskEventReminder');
  const { attempt, busy, finish, finished, toast } = useActionRunner();
  const { start, sheets } = useStartActivity(t('CANCEL'));
  const [openQuestion, setOpenQuestion] = useState<'delete' | 'animals'>();
  const done = finished || task.taskStatusId === morphStatus.COMPLETED;
  const animals = linked?.Cattle ?? [];
  const people = linked?.ApplicationUser ?? [];
  const close = () => setOpenQuestion(undefined);

  async function runAndClose(context: string, work: () => Promise<unknown>, text: string) {
    if (await attempt(context, work)) finish(text, CLOSE_DELAY_MS, navigation.goBack);
  }

  const remove = () =>
    runAndClose('task: delete', () => dispatch(deleteEvent(task.id)), t('DELETE_EVENT_SUCCESS'));

  const markAsDone = () =>
    runAndClose(
      'task: done',
      async () => {
        await completeTask(task.id);
        getOffBoarding(events.event_mark_as_done_click);
      },
      t('MARK_AS_DONE_SUCCESSFULLY'),
    );

  /**
   * Marks a task as done. If the task asks for an activity, opens the activity's form instead;
   * saving the form completes the task.
   */
  function complete() {
    if (task.taskTypeId === DEFAULT_TASK_TYPE_ID || !activity) return markAsDone();
    return attempt('task: perform', async () => {
      // If the user presses the button before the animals of the task were loaded, the app loads
      // them now.
      const { Cattle } = linked ?? (await getMoreItemDetails(task));
      // Another user may have deleted the task while this screen was open.
      if (!(await getTaskByLocalId(task.id))) throw createDeletedTaskError(task);
      if (activity.sv_id === ACTIVITY_TYPE_ID.pastureMaintenance)
        return dispatch(openPastureListForSelection(task, { taskId: task.id }));
      if (Cattle.length === 0) return setOpenQuestion('animals');
      // The notification of a task has the same server id as the task.
      const notificationId = task.sv_id || undefined;
      await start({ activity, animals: Cattle, screenParams: { taskId: task.id, notificationId } });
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
          right={[
            <IconButton
              key="delete"
              icon="delete"
              label={t('DELETE_EVENT')}
              disabled={done || busy}
              onPress={() => {
                getOffBoarding(events.delete_event_click);
                setOpenQuestion('delete');
              }}
            />,
            <IconButton
              key="edit"
              icon="edit"
              label={t('EDIT')}
              disabled={done || busy}
              onPress={() => {
                getOffBoarding(events.edit_event_click);
                openRoute('CreateEvent', { event: task });
              }}
            />,
          ]}
        />
      }
      footer={!done && <Button label={t('MARK_AS_DONE')} loading={busy} onPress={complete} />}
    >
      <Card>
        {task.description ? <Text>{task.description}</Text> : null}
        <FactTable
          facts={[
            { label: t('DATE_TIME'), value: calendarDateTime(task.dueDate) },
            {
              label: t('DURATION'),
              value: durations.find(({ sv_id }) => sv_id === task.durationId)?.name,
            },
            {
              label: t('REMINDER'),
              value: findReminderOption(task, { TaskEventReminder: reminders })?.name,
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
            <ActivityIcon kind={getActivityKindOrTreatment(activity.sv_id)} />
            <Text variant="item" style={styles.name}>
              {t(toTranslationKey(activity.name))}
            </Text>
          </View>
          {findActivityKindById(activity.sv_id) && (
            <Text color={themeColors.quiet}>
              {t(toTranslationKey(`${activity.activityKey?.toUpperCase()}_EVENT_DESCRIPTION`))}
            </Text>
          )}
          {animals.length > 0 && (
            <>
              <Text variant="item">{animalCountText(t, animals.length)}</Text>
              <EarTagsOfAnimals animals={animals} title={task.name ?? undefined} />
            </>
          )}
        </Card>
      )}
      <ConfirmSheet
        open={openQuestion === 'delete'}
        onClose={close}
        warningIcon
        danger
        title={t('DELETE_EVENT')}
        message={t('DELETE_EVENT_MESSAGE')}
        confirmLabel={t('DELETE_ANYWAY')}
        onConfirm={() => void remove()}
      />
      <ConfirmSheet
        open={openQuestion === 'animals'}
        onClose={close}
        warningIcon
        title={t('MARK_AS_DONE_WARNING')}
        message={t('MARK_AS_DONE_WARNING_MESSAGE')}
        confirmLabel={t('NEXT')}
        onConfirm={() => dispatch(openHerdListForSelection({ activity, taskId: task.id }))}
      />
      {sheets}
    </Screen>
  );
}

const styles = StyleSheet.create({
  activity: { flexDirection: 'row', alignItems: 'center', gap: spacing.m },
  name: { flex: 1 },
});
