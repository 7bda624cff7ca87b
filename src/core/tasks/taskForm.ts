import {
  DEFAULT_EVENT_DURATION,
  DEFAULT_EVENT_REMINDER,
  DEFAULT_TASK_TYPE_ID,
} from '@/constants/serverIds';
import type { ListValue, Task } from '@/store/rows';
import { calculateRemindMeTime, timeDifferenceMinutes } from '@/utils/dates';
import type { TaskForm } from './storedTasks';

/** What a task can be linked to and the form has a field for. */
const FIELDS = ['Cattle', 'ApplicationUser'] as const;

/** What the type of a plain reminder stands for. */
const NO_ACTIVITY = '0';

/** The form in which people write a task down. Numbers are the back end's. */
export interface EventForm {
  EventName: string;
  EventDetail: string;
  DateTime: Date;
  Duration: number;
  Reminder: number;
  /** The activity that is to be performed, as text; empty for a plain reminder. */
  TaskType: string;
  Cattle: number[];
  ApplicationUser: number | null;
}

/** The lists that the form chooses from. */
interface EventLists {
  TaskType?: ListValue[];
  TaskEventReminder?: ListValue[];
}

/** The reminder of the list that comes as long before the task as this one's does. */
export function findReminder({ dueDate, remindMeDate }: Partial<Task>, lists: EventLists) {
  const minutes = String(timeDifferenceMinutes(dueDate, remindMeDate));
  return lists.TaskEventReminder?.find(({ description }) => description === minutes);
}

/** The form as it opens: for a task that is edited, for what is to be planned, or empty. */
export function eventFormValues(task: Partial<Task>, lists: EventLists): EventForm {
  const linked = (kind: (typeof FIELDS)[number]) =>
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

/** The links of the form, and those of the task that it has no field for. */
function linksOf(form: EventForm, task?: Pick<Task, 'children'>) {
  const chosen = FIELDS.flatMap((entityName) =>
    [form[entityName] ?? []].flat().map((entityId) => ({ entityName, entityId })),
  );
  const before = task?.children ?? [];
  const [first, ...colleagues] = before.filter(
    ({ entityName }) => entityName === 'ApplicationUser',
  );
  const others = before.filter(
    (link) =>
      !FIELDS.some((field) => field === link.entityName) ||
      // The field shows one of several people: they stay as long as nobody else is chosen.
      (colleagues.includes(link) && first?.entityId === form.ApplicationUser),
  );
  return [...chosen, ...others.map(({ entityName, entityId }) => ({ entityName, entityId }))];
}

/** The task that the form describes, for `addNewEvent` or for `updateEvent` of the given one. */
export function eventFormToTask(
  form: EventForm,
  lists: EventLists,
  task?: Pick<Task, 'children'>,
): TaskForm {
  // A type that stands for no activity may have nothing there, either.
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
    links: linksOf(form, task),
  };
}
