import type { Ranch, Stored } from '../store/ranch';
import type { Task } from '../store/records';

/** A task that stands for no activity. */
export const REMINDER_TASK = 23;

/** The activity that a type of task stands for, as text; "0" for none. */
const activityOf = (ranch: Ranch, taskTypeId: number) =>
  ranch.get('TaskType', taskTypeId)?.description ?? '0';

export const taskRecord = (ranch: Ranch, { morphs, ...task }: Stored<Task>) => ({
  ...task,
  taskTypeDesc: activityOf(ranch, task.taskTypeId),
  flatTaskMorphs: morphs.map((morph) => ({ ...morph, taskId: task.id })),
});

const animalsOf = (ranch: Ranch, { morphs }: Task) =>
  morphs.flatMap(({ entityName, entityId }) => {
    const animal = entityName === 'Cattle' && ranch.get('animal', entityId);
    if (!animal) return [];
    const colorCode = ranch.names('colorCode').get(animal.colorId) ?? '';
    return { id: animal.id, visualId: animal.visualId, colorId: animal.colorId, colorCode };
  });

/**
 * The tasks whose reminder is due, as notifications, in the order in which they became or were
 * changed.
 */
export const notifications = (ranch: Ranch, userId: number, now: number) =>
  ranch
    .changes('task')
    .filter((task) => !task.isDeleted && Date.parse(`${task.remindMeDate}Z`) <= now)
    .map((task) => {
      const state = ranch.get('notification', task.id);
      const reminded = Date.parse(`${task.remindMeDate}Z`);
      const changed = Math.max(
        reminded,
        Date.parse(task.modifiedOn),
        Date.parse(state?.modifiedOn ?? '1970-01-01'),
      );
      return {
        id: task.id,
        taskName: task.name,
        taskTypeId: task.taskTypeId,
        dueDate: `${task.dueDate}Z`,
        isRead: state?.readBy.includes(userId) ?? false,
        isView: state?.seenBy.includes(userId) ?? false,
        isClickable: task.taskTypeId !== REMINDER_TASK,
        activityTypeId: activityOf(ranch, task.taskTypeId),
        createdOn: new Date(reminded).toISOString(),
        modifiedOn: new Date(changed).toISOString(),
        animals: animalsOf(ranch, task),
        taskStatus: task.taskStatusId,
        isSystemGenerated: task.isSystemGenerated,
      };
    })
    .sort((one, other) => one.modifiedOn.localeCompare(other.modifiedOn));

/** Animals that are dead, sold or deleted leave all tasks. */
export const leaveTasks = (ranch: Ranch, animals: number[]) => {
  const isGone = ({ entityName, entityId }: Task['morphs'][number]) =>
    entityName === 'Cattle' && animals.includes(entityId);
  for (const { id, morphs } of ranch.all('task')) {
    if (morphs.some(isGone)) {
      ranch.change('task', id, { morphs: morphs.filter((morph) => !isGone(morph)) });
    }
  }
};
