import type { FieldDefinition } from '@/components/fields/FormFields';
import { required } from '@/components/fields/validators';
import type { EventFormValues } from '@/core/tasks/eventFormValues';
import { useActiveWorkers, useChoiceList } from '@/store/ranchDataHooks';
import type { ListValue } from '@/store/recordTypes';
import { getLocalDateTime } from '@/utils/formatDates';

/**
 * Sorts the options for an event's duration or reminder, shortest first. Their `description`
 * contains the minutes.
 */
const sortByMinutes = (list: ListValue[]) =>
  [...list].sort((first, second) => Number(first.description) - Number(second.description));

/** Returns the fields of the form for an event, except for the event's activity. */
export function useEventFields(): FieldDefinition<EventFormValues>[] {
  const durations = sortByMinutes(useChoiceList('TaskEventDuration'));
  const reminders = sortByMinutes(useChoiceList('TaskEventReminder'));
  return [
    {
      name: 'EventName',
      label: 'EVENT_NAME',
      placeholder: 'PLACEHOLDER_EVENT_NAME',
      checks: [required],
      maxLength: 150,
    },
    {
      name: 'DateTime',
      label: 'DATE_TIME',
      placeholder: 'SELECT_DATE_TIME',
      control: 'dateTime',
      required: true,
      allowFuture: true,
      format: getLocalDateTime,
    },
    {
      name: 'Duration',
      label: 'DURATION',
      placeholder: 'SELECT_DURATION',
      control: 'select',
      checks: [required],
      options: durations,
      hideSearch: true,
    },
    {
      name: 'Reminder',
      label: 'REMINDER',
      placeholder: 'SELECT_REMINDER',
      control: 'select',
      checks: [required],
      options: reminders,
      hideSearch: true,
    },
    {
      name: 'ApplicationUser',
      label: 'ASSIGNED_TO',
      placeholder: 'SELECT_ASSIGNED_TO',
      control: 'select',
      checks: [required],
      options: useActiveWorkers(),
    },
    {
      name: 'EventDetail',
      label: 'EVENT_DETAIL',
      placeholder: 'EVENT_DETAIL_PLACEHOLDER',
      control: 'notes',
    },
  ];
}
