import type { RanchStore, StoredRecord } from '../store/ranchStore';
import type { Task } from '../store/records';

/** A task that stands for no activity. */
export const REMINDER_TASK_TYPE = 23;

/** How far a task is, and each animal in it; there are 2 in progress, 4 outdated and 5 ignored, too. */
export const TASK_PENDING = 1;
export const TASK_COMPLETED = 3;

/** The activity that a type of task stands for, as text; "0" for none. */
const activityOf = (ranch: RanchStore, taskTypeId: number) =>
  ranch.get('TaskType', taskTypeId)?.description ?? '0';

export const toTaskResponse = (ranch: RanchStore, { morphs, ...task }: StoredRecord<Task>) => ({
  ...task,
  taskTypeDesc: activityOf(ranch, task.taskTypeId),
  flatTaskMorphs: morphs.map((morph) => ({ ...morph, taskId: task.id })),
});

const animalsOf = (ranch: RanchStore, { morphs }: Task) =>
  morphs.flatMap(({ entityName, entityId }) => {
    const animal = entityName === 'Cattle' && ranch.get('animal', entityId);
    if (!animal) return [];
    const colorCode = ranch.namesById('colorCode').get(animal.colorId) ?? '';
    return { id: animal.id, visualId: animal.visualId, colorId: animal.colorId, colorCode };
  });

/** When each task is to be thought of, and when it or who has seen it last changed. */
const reminders = (ranch: RanchStore) =>
  ranch.cacheUntilChange('reminders', () =>
    ranch
      .all('task')
      .map((task) => {
        const state = ranch.get('notification', task.id);
        const reminded = Date.parse(`${task.remindMeDate}Z`);
        const changes = [task, ...(state ? [state] : [])].map(({ modifiedOn }) => modifiedOn);
        const changed = Math.max(reminded, ...changes.map(Date.parse));
        return { task, state, reminded, changed };
      })
      .sort((one, other) => one.changed - other.changed),
  );

type Reminder = ReturnType<typeof reminders>[number];

/** What the back end asks for is everybody's, and so is a task that nobody was given. */
const concerns = ({ task: { isSystemGenerated, morphs } }: Reminder, userId: number) => {
  const assigned = morphs.filter(({ entityName }) => entityName === 'ApplicationUser');
  return (
    isSystemGenerated ||
    assigned.length === 0 ||
    assigned.some(({ entityId }) => entityId === userId)
  );
};

/** The user's reminders that are due, in the order in which they became so or were changed. */
export const dueReminders = (ranch: RanchStore, userId: number, now: number) =>
  reminders(ranch).filter((one) => one.reminded <= now && concerns(one, userId));

export const isReminderSeen = ({ state }: Reminder, userId: number) =>
  state?.seenBy.includes(userId) ?? false;

/** A due reminder as one of its readers gets it. */
export const toNotificationResponse = (ranch: RanchStore, userId: number, reminder: Reminder) => {
  const { task, state, reminded, changed } = reminder;
  return {
    id: task.id,
    taskName: task.name,
    taskTypeId: task.taskTypeId,
    dueDate: `${task.dueDate}Z`,
    isRead: state?.readBy.includes(userId) ?? false,
    isView: isReminderSeen(reminder, userId),
    isClickable: task.taskTypeId !== REMINDER_TASK_TYPE,
    activityTypeId: activityOf(ranch, task.taskTypeId),
    createdOn: new Date(reminded).toISOString(),
    modifiedOn: new Date(changed).toISOString(),
    animals: animalsOf(ranch, task),
    taskStatus: task.taskStatusId,
    isSystemGenerated: task.isSystemGenerated,
  };
};

type Link = Task['morphs'][number];

const isLinkOf =
  (animals: number[]) =>
  ({ entityName, entityId }: Link) =>
    entityName === 'Cattle' && animals.includes(entityId);

/** Animals that are dead, sold or deleted leave all tasks. */
export const removeAnimalsFromTasks = (ranch: RanchStore, animals: number[]) => {
  const isGone = isLinkOf(animals);
  for (const { id, morphs } of ranch.all('task')) {
    if (morphs.some(isGone)) {
      ranch.update('task', id, { morphs: morphs.filter((link) => !isGone(link)) });
    }
  }
};

/** What the back end itself has asked for these animals ends once it is done, wherever that was recorded. */
export const completeAutomaticTasks = (
  ranch: RanchStore,
  activityTypeId: number,
  animals: number[],
) => {
  const isTheirs = isLinkOf(animals);
  const ends = (link: Link) => isTheirs(link) && link.morphStatusId !== TASK_COMPLETED;
  for (const { id, taskTypeId, morphs } of ranch.findBy('task', 'isSystemGenerated', 1)) {
    if (activityOf(ranch, taskTypeId) !== String(activityTypeId) || !morphs.some(ends)) continue;
    ranch.update('task', id, {
      morphs: morphs.map((link) =>
        ends(link) ? { ...link, morphStatusId: TASK_COMPLETED } : link,
      ),
    });
  }
};
