import { DEFAULT_TASK_TYPE_ID } from '@/constants/tasks';
import type { ListValue, Task } from '@/store/recordTypes';
import { calculateRemindMeTime, timeDifferenceMinutes } from '@/utils/dateArithmetic';
import type { TaskFormValues } from './storedTasks';

/** Ids of the duration and the reminder that are preselected for a new calendar event. */
const DEFAULT_EVENT_DURATION = 1601;
const DEFAULT_EVENT_REMINDER = 1700;

/** The types of linked records for which the task form has a field: animals and workers. */
const LINK_FIELDS = ['Cattle', 'ApplicationUser'] as const;

/** The `description` of task types for reminders, which belong to no activity. */
const NO_ACTIVITY = '0';

/** The values of the form for a calendar event, which is a task. All ids are server ids. */
export interface EventFormValues {
  EventName: string;
  EventDetail: string;
  DateTime: Date;
  Duration: number;
  Reminder: number;
  /**
   * The id of the activity type that is due, as text. It is empty for a reminder without an
   * activity.
   */
  TaskType: string;
  Cattle: number[];
  ApplicationUser: number | null;
}

interface EventLists {
  TaskType?: ListValue[];
  TaskEventReminder?: ListValue[];
}

/**
 * Returns the option of the reminder field, such as "10 minutes before", that fits the times of a
 * task.
 */
export function findReminderOption({ dueDate, remindMeDate }: Partial<Task>, lists: EventLists) {
  const minutes = String(timeDifferenceMinutes(dueDate, remindMeDate));
  return lists.TaskEventReminder?.find(({ description }) => description === minutes);
}

/**
 * Returns the initial values of the calendar event form: for a new event, a planned activity or an
 * existing task.
 */
export function getInitialEventFormValues(task: Partial<Task>, lists: EventLists): EventFormValues {
  const linked = (kind: (typeof LINK_FIELDS)[number]) =>
    (task.children ?? [])
      .filter(({ entityName }) => entityName === kind)
      .map(({ entityId }) => entityId);
  const type = lists.TaskType?.find(({ sv_id }) => sv_id === task.taskTypeId);
  return {
    EventName: task.name ?? '',
    EventDetail: task.description ?? '',
    DateTime: task.dueDate ? new Date(task.dueDate) : new Date(),
    Duration: task.durationId || DEFAULT_EVENT_DURATION,
    Reminder: findReminderOption(task, lists)?.sv_id ?? DEFAULT_EVENT_REMINDER,
    TaskType: type && type.description !== NO_ACTIVITY ? type.description : '',
    Cattle: linked('Cattle'),
    ApplicationUser: linked('ApplicationUser')[0] ?? null,
  };
}

/**
 * Returns the links that the user has chosen in the task form, and the task's other links, which
 * the form does not show.
 */
function mergeFormLinks(form: EventFormValues, task?: Pick<Task, 'children'>) {
  const chosen = LINK_FIELDS.flatMap((entityName) =>
    [form[entityName] ?? []].flat().map((entityId) => ({ entityName, entityId })),
  );
  const before = task?.children ?? [];
  const [first, ...colleagues] = before.filter(
    ({ entityName }) => entityName === 'ApplicationUser',
  );
  const others = before.filter(
    (link) =>
      !LINK_FIELDS.some((field) => field === link.entityName) ||
      // The task form shows only the first of the linked workers. The other workers stay linked
      // unless the user chooses another first worker.
      (colleagues.includes(link) && first?.entityId === form.ApplicationUser),
  );
  return [...chosen, ...others.map(({ entityName, entityId }) => ({ entityName, entityId }))];
}

/**
 * Converts the values of the calendar event form to a task for `addNewEvent` or `updateEvent`.
 * `task` is the existing task, if the user is editing one.
 */
export function convertEventFormToTask(
  form: EventFormValues,
  lists: EventLists,
  task?: Pick<Task, 'children'>,
): TaskFormValues {
  // Without an activity, no task type is searched for. Some task types have an empty `description`,
  // so a search for an empty text would find a wrong task type.
  const type = form.TaskType
    ? lists.TaskType?.find(({ description }) => description === form.TaskType)
    : undefined;
  const reminder = lists.TaskEventReminder?.find(({ sv_id }) => sv_id === form.Reminder);
  return {
    name: form.EventName,
    description: form.EventDetail,
    taskTypeId: type?.sv_id ?? DEFAULT_TASK_TYPE_ID,
    taskTypeDesc: type?.description ?? NO_ACTIVITY,
    dueDate: form.DateTime,
    remindMeDate: calculateRemindMeTime(form.DateTime, reminder?.description ?? 0),
    durationId: form.Duration,
    links: mergeFormLinks(form, task),
  };
}
