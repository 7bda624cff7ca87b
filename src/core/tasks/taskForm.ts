import {
  DEFAULT_EVENT_DURATION,
  DEFAULT_EVENT_REMINDER,
  DEFAULT_TASK_TYPE_ID,
} from '@/constants/serverIds';
import type { ListValue, Task } from '@/store/rows';
import { calculateRemindMeTime, timeDifferenceMinutes } from '@/utils/dates';
import type { TaskForm } from './storedTasks';

/** Types of linked records for which the form has a field: animals and workers. */
const LINK_FIELDS = ['Cattle', 'ApplicationUser'] as const;

/** The `description` of the task type for reminders without an activity. */
const NO_ACTIVITY = '0';

/** The values of the form for a calendar event. All ids are server ids. */
export interface EventForm {
  EventName: string;
  EventDetail: string;
  DateTime: Date;
  Duration: number;
  Reminder: number;
  /** The id of the activity type that is due, as text; empty for a reminder without an activity. */
  TaskType: string;
  Cattle: number[];
  ApplicationUser: number | null;
}

interface EventLists {
  TaskType?: ListValue[];
  TaskEventReminder?: ListValue[];
}

/** Returns the list value for the time between a task's reminder and its due date. */
export function findReminder({ dueDate, remindMeDate }: Partial<Task>, lists: EventLists) {
  const minutes = String(timeDifferenceMinutes(dueDate, remindMeDate));
  return lists.TaskEventReminder?.find(({ description }) => description === minutes);
}

/**
 * Returns the initial values of the event form: for a new event, a planned activity or an edited task.
 */
export function eventFormValues(task: Partial<Task>, lists: EventLists): EventForm {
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
    Reminder: findReminder(task, lists)?.sv_id ?? DEFAULT_EVENT_REMINDER,
    TaskType: type && type.description !== NO_ACTIVITY ? type.description : '',
    Cattle: linked('Cattle'),
    ApplicationUser: linked('ApplicationUser')[0] ?? null,
  };
}

/** Returns the links chosen in the form, and the task's other links, which the form does not show. */
function mergeFormLinks(form: EventForm, task?: Pick<Task, 'children'>) {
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
      // The form shows only the first worker. The others are kept unless the user chooses another first
      // one.
      (colleagues.includes(link) && first?.entityId === form.ApplicationUser),
  );
  return [...chosen, ...others.map(({ entityName, entityId }) => ({ entityName, entityId }))];
}

/** Converts the form to a task for `addNewEvent` or `updateEvent`. `task` is the task that is edited. */
export function eventFormToTask(
  form: EventForm,
  lists: EventLists,
  task?: Pick<Task, 'children'>,
): TaskForm {
  // Don't search for an empty text: some task types without an activity have an empty `description`.
  const type = form.TaskType
    ? lists.TaskType?.find(({ description }) => description === form.TaskType)
    : undefined;
  const reminder = lists.TaskEventReminder?.find(({ sv_id }) => sv_id === form.Reminder);
  return {
    name: form.EventName,
    description: form.EventDetail,
    taskTypeId: type?.sv_id ?? DEFAULT_TASK_TYPE_ID,
    taskTypeDesc: type?.description,
    dueDate: form.DateTime,
    remindMeDate: calculateRemindMeTime(form.DateTime, reminder?.description ?? 0),
    durationId: form.Duration,
    links: mergeFormLinks(form, task),
  };
}
