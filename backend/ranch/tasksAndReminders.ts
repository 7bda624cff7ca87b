import type { RanchStore, StoredRecord } from '../store/ranchStore';
import type { Task } from '../store/recordTypes';

/** Id of the type of tasks that belong to no activity. */
export const REMINDER_TASK_TYPE_ID = 23;

/**
 * Status of a task, and of each animal in a task. The app also uses 2 (in progress), 4 (outdated)
 * and 5 (ignored).
 */
export const PENDING_TASK_STATUS_ID = 1;
export const COMPLETED_TASK_STATUS_ID = 3;

export const HALF_HOUR_DURATION_ID = 1601;

/** Returns the id of the task type that belongs to an activity type. */
export const getTaskTypeOfActivity = (activityTypeId: number) => 100 + activityTypeId;

/**
 * Returns the id of the activity type that belongs to a task type, as text. Returns "0" if the task
 * type belongs to no activity.
 */
const activityTypeOfTask = (ranch: RanchStore, taskTypeId: number) =>
  ranch.get('TaskType', taskTypeId)?.description ?? '0';

/** Returns the links from a task to records of one type, such as "Cattle". */
export const createTaskLinks = (
  entityName: string,
  ids: number[],
  morphStatusId = PENDING_TASK_STATUS_ID,
) => ids.map((entityId) => ({ entityId, entityName, morphStatusId }));

export const toTaskResponse = (ranch: RanchStore, { morphs, ...task }: StoredRecord<Task>) => ({
  ...task,
  taskTypeDesc: activityTypeOfTask(ranch, task.taskTypeId),
  flatTaskMorphs: morphs.map((morph) => ({ ...morph, taskId: task.id })),
});

const linkedAnimals = (ranch: RanchStore, { morphs }: Task) =>
  morphs.flatMap(({ entityName, entityId }) => {
    const animal = entityName === 'Cattle' && ranch.get('animal', entityId);
    if (!animal) return [];
    const colorCode = ranch.namesById('colorCode').get(animal.colorId) ?? '';
    return { id: animal.id, visualId: animal.visualId, colorId: animal.colorId, colorCode };
  });

/**
 * Returns all tasks of the ranch, with the time of each task's reminder and the time when the
 * reminder last changed.
 */
const reminders = (ranch: RanchStore) =>
  ranch.cacheUntilChange('reminders', () =>
    ranch
      .all('task')
      .map((task) => {
        const notification = ranch.get('notification', task.id);
        const remindAt = Date.parse(`${task.remindMeDate}Z`);
        const records = [task, ...(notification ? [notification] : [])];
        const changeTimes = records.map(({ modifiedOn }) => Date.parse(modifiedOn));
        return { task, notification, remindAt, changed: Math.max(remindAt, ...changeTimes) };
      })
      .sort((a, b) => a.changed - b.changed),
  );

type Reminder = ReturnType<typeof reminders>[number];

/**
 * Returns whether a user gets the reminder of a task. If the server has created the task, or if no
 * user is assigned to it, all users get the reminder.
 */
const isForUser = ({ task: { isSystemGenerated, morphs } }: Reminder, userId: number) => {
  const assignees = morphs.filter(({ entityName }) => entityName === 'ApplicationUser');
  return (
    isSystemGenerated ||
    assignees.length === 0 ||
    assignees.some(({ entityId }) => entityId === userId)
  );
};

/** Returns whether a task was completed before the time of its reminder. */
const wasDoneBefore = ({ task, remindAt }: Reminder) =>
  task.taskStatusId === COMPLETED_TASK_STATUS_ID && Date.parse(task.modifiedOn) < remindAt;

/**
 * Returns the reminders that the app must show to a user now, because their time has come. The
 * oldest change is at the top.
 */
export const findDueReminders = (ranch: RanchStore, userId: number, now: number) =>
  reminders(ranch).filter(
    (reminder) =>
      reminder.remindAt <= now && !wasDoneBefore(reminder) && isForUser(reminder, userId),
  );

export const isReminderSeen = ({ notification }: Reminder, userId: number) =>
  notification?.seenBy.includes(userId) ?? false;

/** Makes a reminder new for all users, because its time was changed. */
export const markReminderUnread = (ranch: RanchStore, taskId: number) => {
  if (ranch.get('notification', taskId))
    ranch.update('notification', taskId, { seenBy: [], readBy: [] });
};

/** Converts the reminder of a task to a notification in the format of the server's responses. */
export const toNotificationResponse = (ranch: RanchStore, userId: number, reminder: Reminder) => {
  const { task, notification, remindAt, changed } = reminder;
  return {
    id: task.id,
    taskName: task.name,
    taskTypeId: task.taskTypeId,
    dueDate: `${task.dueDate}Z`,
    isRead: notification?.readBy.includes(userId) ?? false,
    isView: isReminderSeen(reminder, userId),
    isClickable: task.taskTypeId !== REMINDER_TASK_TYPE_ID,
    activityTypeId: activityTypeOfTask(ranch, task.taskTypeId),
    createdOn: new Date(remindAt).toISOString(),
    modifiedOn: new Date(changed).toISOString(),
    animals: linkedAnimals(ranch, task),
    taskStatus: task.taskStatusId,
    isSystemGenerated: task.isSystemGenerated,
  };
};

/** Link from a task to a record, such as an animal or a pasture. */
type TaskLink = Task['morphs'][number];

const linksToAnimals =
  (animals: number[]) =>
  ({ entityName, entityId }: TaskLink) =>
    entityName === 'Cattle' && animals.includes(entityId);

/** Removes dead, sold or deleted animals from all tasks. */
export const removeAnimalsFromTasks = (ranch: RanchStore, animals: number[]) => {
  const isRemoved = linksToAnimals(animals);
  for (const { id, morphs } of ranch.all('task')) {
    if (morphs.some(isRemoved)) {
      ranch.update('task', id, { morphs: morphs.filter((link) => !isRemoved(link)) });
    }
  }
};
