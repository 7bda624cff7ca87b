import { StackActions, useNavigation, useRoute } from '@react-navigation/native';
import { useEffect } from 'react';
import { useWatch } from 'react-hook-form';
import { StyleSheet, View } from 'react-native';
import { FormButtons } from '@/components/FormButtons';
import {
  type FieldDefinition,
  FormFields,
  useFormFields,
  useLateDefaultValue,
} from '@/components/fields/FormFields';
import { useFormChanged } from '@/components/fields/useFormChanged';
import { Header } from '@/components/Header';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { useUnsavedChangesGuard } from '@/components/hooks/useUnsavedChangesGuard';
import { Screen } from '@/components/Screen';
import { spacing, themeColors } from '@/components/theme';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import { resetHerdSelectionAndFilters } from '@/core/animals/animalSelection';
import {
  convertEventFormToTask,
  type EventFormValues,
  getInitialEventFormValues,
} from '@/core/tasks/eventFormValues';
import { addNewEvent, updateEvent } from '@/core/tasks/storedTasks';
import { useTranslate } from '@/localization/i18n';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import {
  useActiveWorkers,
  useChoiceList,
  useChoiceListWithDeleted,
  useUser,
} from '@/store/ranchDataHooks';
import type { Task } from '@/store/recordTypes';
import { useAppDispatch } from '@/store/store';
import { getChangedFields } from '@/utils/mergeConcurrentChanges';
import { openRoute, useParams } from '../navigation';
import { ActivityTypeAndAnimalsField } from './ActivityTypeAndAnimalsField';
import { useEventFields } from './useEventFields';

const events = OFFBOARDING_EVENT_INFO.calendar_event;

/** How long the success message is shown before the screen closes, in milliseconds. */
const CLOSE_DELAY_MS = 1000;

/** Form for adding or editing an event in the calendar, and for scheduling an activity. */
export function EventEditorScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const { key } = useRoute();
  const { event = {}, fromScheduler, chosen } = useParams('CreateEvent');
  const { id } = event;
  const { attempt, busy, finish, finished, toast } = useActionRunner();
  const lists = {
    TaskType: useChoiceListWithDeleted('TaskType'),
    TaskEventReminder: useChoiceList('TaskEventReminder'),
  };
  const start = getInitialEventFormValues(event, lists);
  const form = useFormFields<EventFormValues>({ defaultValues: start });
  const { setValue } = form;
  const cattle = useWatch({ control: form.control, name: 'Cattle' });
  const guard = useUnsavedChangesGuard({ unsaved: useFormChanged(form) && !finished });

  useLateDefaultValue(
    form,
    'Reminder',
    lists.TaskEventReminder.length ? start.Reminder : undefined,
  );
  useLateDefaultValue(form, 'TaskType', lists.TaskType.length ? start.TaskType : undefined);
  useLateDefaultValue(form, 'ApplicationUser', useAssignee(event, start));

  useEffect(() => {
    if (chosen) setValue('Cattle', chosen, { shouldDirty: true });
  }, [setValue, chosen]);

  const activity: FieldDefinition<EventFormValues> = {
    name: 'TaskType',
    label: 'ACTIVITY',
    draw: ({ value, onChange }) => (
      <ActivityTypeAndAnimalsField
        value={String(value)}
        animals={cattle}
        onChange={(linked, animals) => {
          onChange(linked);
          setValue('Cattle', animals, { shouldDirty: true });
        }}
        onSelectAnimals={(linked, animals) =>
          openRoute('AnimalList', { event: key, activity: linked, chosen: animals })
        }
      />
    ),
  };

  const close = () => {
    dispatch(resetHerdSelectionAndFilters());
    if (fromScheduler) openRoute('Dashboard');
    // After a task was edited, also closes the screen with the task's details, because that screen
    // still shows the old details.
    else navigation.dispatch(StackActions.pop(id ? 2 : 1));
  };
  const save = form.submit(async (values) => {
    const taskOf = (form: EventFormValues) =>
      convertEventFormToTask(form, lists, event.children && { children: event.children });
    const task = taskOf(values);
    const done = await attempt('screens => CreateEvent => onSubmit exception error:', () =>
      dispatch(
        id
          ? updateEvent(id, getChangedFields(taskOf(start), task), event.children)
          : addNewEvent(task),
      ),
    );
    if (!done) return;
    finish(t(id ? 'EVENT_UPDATE_SUCCESS' : 'EVENT_ADDED_SUCCESS'), CLOSE_DELAY_MS, close);
  });

  return (
    <Screen
      header={<Header title={t(id ? 'EDIT_EVENT' : 'CREATE_NEW_EVENT')} onBack={guard.goBack} />}
      footer={
        <FormButtons
          onCancel={() => {
            getOffBoarding(events.cancel_event_click);
            guard.cancel();
          }}
          onSave={() => {
            getOffBoarding(id ? events.event_update_click : events.add_event_click);
            return save();
          }}
          saveLabel={t(id ? 'UPDATE' : 'CREATE')}
          loading={busy}
          saved={finished}
        />
      }
      toast={toast}
      scrollRef={form.scrollRef}
      saving={busy || finished}
    >
      <FormFields form={form} fields={useEventFields()} />
      <View style={styles.line} />
      <FormFields form={form} fields={[activity]} />
      {guard.confirmSheet}
    </Screen>
  );
}

/**
 * Returns the id of the worker who is preselected for an event. For an existing event, this is the
 * assigned worker. For a new event, or if the assigned worker has left the ranch, it is the current
 * user.
 */
function useAssignee({ id }: Partial<Task>, { ApplicationUser }: EventFormValues) {
  const user = useUser();
  const workers = useActiveWorkers();
  if (!id) return user.id;
  if (!ApplicationUser || workers.length === 0) return undefined;
  return workers.some(({ sv_id }) => sv_id === ApplicationUser) ? ApplicationUser : user.id;
}

const styles = StyleSheet.create({
  line: { height: 3, marginHorizontal: -spacing.edge, backgroundColor: themeColors.line },
});
