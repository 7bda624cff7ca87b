import { eq, inArray, notInArray } from 'drizzle-orm';
import { morphStatus } from '@/constants/tasks';
import type { Row } from '@/database/createTableManager';
import { database, type Reader, type Writer } from '@/database/database';
import { and } from '@/database/sqlConditions';
import { calendarEntity, type calendars } from '@/database/tables/tasks';
import type { TaskLink } from '@/services/taskApiTypes';
import type { Animal, Task } from '@/store/recordTypes';
import { store } from '@/store/store';
import { applyChangesToNewerList } from '@/utils/mergeConcurrentChanges';
import { groupBy } from '@/utils/objectsAndLists';
import { deleteNotificationsOfTasks } from '../notifications/tableManager';
import { NO_SERVER_ID } from '../shared/serverIds';
import { TaskLinkManager } from './tableManagers';

/**
 * The local id of the task to which a link belongs. Links don't contain the server id of the task,
 * because new tasks have none.
 */
const taskLocalId = calendarEntity.calendar_id;

type TaskColumns = Pick<Row<typeof calendars>, 'id' | 'sv_id' | 'taskTypeId' | 'taskTypeDesc'>;

type Link = TaskLink & { statusId?: number };

interface TaskWithLinks {
  task: TaskColumns;
  /** The records to which the task is linked. Records without a server id are ignored. */
  links: Link[];
}

/**
 * Returns the linked animals, workers and other records of tasks, by the task's local id. Reads
 * only the needed columns, because a ranch can have tens of thousands of links.
 */
export async function getTaskLinks(tasks: { id: string }[], reader: Reader = database.read) {
  const rows = await reader.rows(
    `SELECT calendar_id, entityName, entityId, statusId FROM calendarEntity
     WHERE calendar_id IN (SELECT value FROM json_each(?)) ORDER BY rowid`,
    [JSON.stringify(tasks.map(({ id }) => id))],
  );
  const links = new Map<string, Task['children']>();
  for (const [task, entityName, entityId, statusId] of rows as [string, string, number, number][]) {
    const link = { entityName, entityId, statusId };
    const linksOfTask = links.get(task);
    if (linksOfTask) linksOfTask.push(link);
    else links.set(task, [link]);
  }
  return links;
}

/** Returns a text that identifies the record to which a task is linked, such as "Cattle 12". */
const linkKey = ({ entityName, entityId }: TaskLink) => `${entityName} ${entityId}`;
export const getLinkedRecordKeys = (links: TaskLink[]) => links.map(linkKey);
export function parseLinkedRecordKey(key: string): TaskLink {
  const [entityName = '', entityId] = key.split(' ');
  return { entityName, entityId: Number(entityId) };
}

export function areSameTaskLinks(some: TaskLink[], others: TaskLink[]): boolean {
  const names = new Set(some.map(linkKey));
  return names.size === others.length && others.every((link) => names.has(linkKey(link)));
}

/**
 * Returns the current links of a task with the user's changes: adds links that are in `after` but
 * not in `before`, and removes links that are in `before` but not in `after`.
 */
export function getLinksAfterChanges(now: Link[], before: string[], after: Link[]): Link[] {
  const links = new Map([...after, ...now].map((link) => [linkKey(link), link]));
  return applyChangesToNewerList(getLinkedRecordKeys(now), before, getLinkedRecordKeys(after)).map(
    (name) => links.get(name) as Link,
  );
}

/**
 * Deletes the notifications of tasks that were assigned to the current user and will not be after
 * their links are replaced. If the server still reminds this user of a task, the next pull adds its
 * notification again.
 */
async function deleteNotificationsOfReassignedTasks(writer: Writer, tasks: TaskWithLinks[]) {
  const userId = store.getState().user.userInfo?.id ?? NO_SERVER_ID;
  const others = tasks.filter(
    ({ links }) =>
      !links.some((link) => link.entityName === 'ApplicationUser' && link.entityId === userId),
  );
  const wasAssigned = and(
    inArray(
      taskLocalId,
      others.map(({ task }) => task.id),
    ),
    eq(calendarEntity.entityName, 'ApplicationUser'),
    eq(calendarEntity.entityId, userId),
  );
  const removedLinks = await TaskLinkManager.where(wasAssigned, writer);
  await deleteNotificationsOfTasks(
    writer,
    removedLinks.map(({ taskId }) => taskId),
  );
}

/**
 * Replaces the links of tasks. Keeps links whose status was changed on this device and not sent
 * yet.
 */
export async function replaceTaskLinks(writer: Writer, tasks: TaskWithLinks[]): Promise<void> {
  await deleteNotificationsOfReassignedTasks(writer, tasks);
  const ids = tasks.map(({ task }) => task.id);
  const changed = await TaskLinkManager.where(
    and(inArray(taskLocalId, ids), eq(calendarEntity.isUpdated, true)),
    writer,
  );
  const changedByTask = groupBy(changed, (link) => link.calendar_id);
  const keptIds: string[] = [];
  const added = tasks.flatMap(({ task, links }) => {
    const missing = new Map(links.map((link) => [linkKey(link), link]));
    for (const link of changedByTask.get(task.id) ?? []) {
      if (missing.delete(linkKey(link))) keptIds.push(link.id);
    }
    return [...missing.values()]
      .filter(({ entityId }) => entityId !== NO_SERVER_ID)
      .map(({ entityId, entityName, statusId = morphStatus.PENDING }) => ({
        entityId,
        entityName,
        statusId,
        ...getTaskColumnsForLinkRow(task),
      }));
  });
  await writer
    .delete(calendarEntity)
    .where(and(inArray(taskLocalId, ids), notInArray(calendarEntity.id, keptIds)));
  await TaskLinkManager.insertOnly(writer, added);
}

/** Returns the columns of a task that are copied to the rows of its links. */
export const getTaskColumnsForLinkRow = ({ id, sv_id, taskTypeId, taskTypeDesc }: TaskColumns) => ({
  calendar_id: id,
  taskLocalId: id,
  taskId: sv_id,
  taskTypeId,
  taskTypeDesc,
});

export const removeTaskLinks = (writer: Writer, tasks: string[]) =>
  writer.delete(calendarEntity).where(inArray(taskLocalId, tasks));

/** Returns an SQL condition for the links between these animals and any task. */
export const taskLinksOfAnimalsCondition = (animalServerIds: number[]) =>
  and(
    eq(calendarEntity.entityName, 'Cattle'),
    inArray(
      calendarEntity.entityId,
      animalServerIds.filter((id) => id !== NO_SERVER_ID),
    ),
  );

/**
 * Removes the given animals from all tasks. Used for animals that were deleted, were sold or have
 * died.
 */
export const removeAnimalsFromTasks = (writer: Writer, animalServerIds: number[]) =>
  writer.delete(calendarEntity).where(taskLinksOfAnimalsCondition(animalServerIds));

type TaskEarTag = Pick<Animal, 'visualId' | 'colorId' | 'colorCode'>;

/** Returns the ear tags of all animals that each task is linked to, by the task's local id. */
export async function getEarTagsByTask(tasks: readonly Pick<Task, 'id'>[]) {
  const tags = await database.records<TaskEarTag & { task: string }>(
    `SELECT calendar_id AS task, visualId, colorId, colorCode
     FROM calendarEntity AS link JOIN animal ON animal.sv_id = entityId
     WHERE calendar_id IN (SELECT value FROM json_each(?)) AND entityName = 'Cattle' AND entityId <> 0
     ORDER BY link.rowid`,
    JSON.stringify(tasks.map(({ id }) => id)),
  );
  return groupBy(tags, ({ task }) => task);
}
