import { eq, inArray, notInArray } from 'drizzle-orm';
import { morphStatus } from '@/constants/serverIds';
import { and } from '@/database/conditions';
import { database, type Reader, type Writer } from '@/database/database';
import type { Row } from '@/database/tableManager';
import { calendarEntity, type calendars } from '@/database/tables/schedule';
import type { TaskLink } from '@/services/taskApiTypes';
import type { Task } from '@/store/rows';
import { groupBy } from '@/utils/groupBy';
import { mergeList } from '@/utils/mergeChanges';
import { NO_SERVER_ID } from '../shared/serverIds';
import { TaskLinkManager } from './tableManagers';

// A task owns its links by its local id: it has that from the first moment and keeps it.

const owner = calendarEntity.calendar_id;

type Owner = Pick<Row<typeof calendars>, 'id' | 'sv_id' | 'taskTypeId' | 'taskTypeDesc'>;

type Link = TaskLink & { statusId?: number };

interface Linked {
  task: Owner;
  /** To something that waits for its number there can be none yet. */
  links: Link[];
}

/** By the local id of the task. A ranch has tens of thousands: whole rows would take too long. */
export async function getTaskLinks(tasks: { id: string }[], reader: Reader = database.read) {
  const rows = await reader.rows(
    `SELECT calendar_id, entityName, entityId, statusId FROM calendarEntity
     WHERE calendar_id IN (SELECT value FROM json_each(?)) ORDER BY rowid`,
    [JSON.stringify(tasks.map(({ id }) => id))],
  );
  const links = new Map<string, Task['children']>();
  for (const [task, entityName, entityId, statusId] of rows as [string, string, number, number][]) {
    const link = { entityName, entityId, statusId };
    const known = links.get(task);
    if (known) known.push(link);
    else links.set(task, [link]);
  }
  return links;
}

const nameOf = ({ entityName, entityId }: TaskLink) => `${entityName} ${entityId}`;
export const linkKeys = (links: TaskLink[]) => links.map(nameOf);

export function areSameLinks(some: TaskLink[], others: TaskLink[] = []): boolean {
  const names = new Set(some.map(nameOf));
  return names.size === others.length && others.every((link) => names.has(nameOf(link)));
}

/** The links as they are by now with what somebody has added to those named in `before`, or taken away. */
export function mergeLinks(now: Link[], before: string[], after: Link[]): Link[] {
  const links = new Map([...after, ...now].map((link) => [nameOf(link), link]));
  return mergeList(linkKeys(now), before, linkKeys(after)).map((name) => links.get(name) as Link);
}

/** Gives each task these links and no others. A status that waits to be sent stays with its link. */
export async function replaceLinks(writer: Writer, tasks: Linked[]): Promise<void> {
  const ids = tasks.map(({ task }) => task.id);
  const changed = await TaskLinkManager.where(
    and(inArray(owner, ids), eq(calendarEntity.isUpdated, true)),
    writer,
  );
  const changedOf = groupBy(changed, (link) => link.calendar_id);
  const kept: string[] = [];
  const added = tasks.flatMap(({ task, links }) => {
    const wanted = new Map(links.map((link) => [nameOf(link), link]));
    for (const link of changedOf.get(task.id) ?? []) {
      if (wanted.delete(nameOf(link))) kept.push(link.id);
    }
    return [...wanted.values()]
      .filter(({ entityId }) => entityId !== NO_SERVER_ID)
      .map(({ entityId, entityName, statusId = morphStatus.PENDING }) => ({
        entityId,
        entityName,
        statusId,
        ...taskColumnsOfLink(task),
      }));
  });
  await writer
    .delete(calendarEntity)
    .where(and(inArray(owner, ids), notInArray(calendarEntity.id, kept)));
  await TaskLinkManager.insertOnly(writer, added);
}

/** What links repeat of their task. */
export const taskColumnsOfLink = ({ id, sv_id, taskTypeId, taskTypeDesc }: Owner) => ({
  calendar_id: id,
  taskLocalId: id,
  taskId: sv_id,
  taskTypeId,
  taskTypeDesc,
});

export const removeLinks = (writer: Writer, tasks: string[]) =>
  writer.delete(calendarEntity).where(inArray(owner, tasks));

/** The links of all tasks to these animals, by the back end's numbers. */
export const linksToAnimals = (animals: number[]) =>
  and(
    eq(calendarEntity.entityName, 'Cattle'),
    inArray(
      calendarEntity.entityId,
      animals.filter((id) => id !== NO_SERVER_ID),
    ),
  );

/** An animal that is dead, sold or deleted leaves all tasks. */
export const removeAnimalsFromTasks = (writer: Writer, animals: number[]) =>
  writer.delete(calendarEntity).where(linksToAnimals(animals));
