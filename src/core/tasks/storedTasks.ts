import { between, eq, sql } from 'drizzle-orm';
import { morphStatus } from '@/constants/serverIds';
import { and } from '@/database/conditions';
import { database, type Writer } from '@/database/database';
import type { Row } from '@/database/tableManager';
import { calendarEntity, calendars } from '@/database/tables/schedule';
import type { TaskLink } from '@/services/taskApiTypes';
import type { Task } from '@/store/rows';
import { type DateValue, parseDateValue } from '@/utils/dates';
import { changedFields } from '@/utils/mergeChanges';
import { completeNotificationsOf, deleteNotificationsOf } from '../notifications/tableManager';
import { NO_SERVER_ID } from '../shared/serverIds';
import { TaskManager } from './tableManagers';
import {
  areSameLinks,
  getTaskLinks,
  linkKeys,
  linksToAnimals,
  mergeLinks,
  removeLinks,
  replaceLinks,
} from './taskLinks';

type TaskRow = Row<typeof calendars>;

const isoText = (time: number) => new Date(time).toISOString();

async function shown(rows: TaskRow[]): Promise<Task[]> {
  const links = await getTaskLinks(rows);
  return rows.map((row) => ({
    ...row,
    dueDate: isoText(row.dueDate),
    remindMeDate: isoText(row.remindMeDate),
    children: links.get(row.id) ?? [],
  }));
}

const present = eq(calendars.isDeleted, false);
/** What people have planned; the back end's own tasks show as alerts. */
const planned = and(present, eq(calendars.isSystemGenerated, 0));

/** The tasks that are due in a period. */
export const getTasksDueBetween = async ([from, to]: readonly [from: Date, to: Date]) =>
  shown(
    await TaskManager.where(and(planned, between(calendars.dueDate, from.getTime(), to.getTime()))),
  );

const open = and(planned, eq(calendars.taskStatusId, morphStatus.PENDING));

/**
 * Of the open tasks the five nearest to this moment, earliest first: neither next year's plans nor
 * what was forgotten last year hides today's work.
 */
export async function getOpenTasks() {
  const nearest = await TaskManager.find(
    sql`WHERE ${open} ORDER BY abs(${calendars.dueDate} - ${Date.now()}) LIMIT 5`,
  );
  return shown(nearest.sort((one, other) => one.dueDate - other.dueDate));
}

/** The open tasks of an animal, by its number at the back end. */
export const getOpenTasksOfAnimal = async (animal: number) =>
  shown(
    await TaskManager.find(
      sql`WHERE ${open} AND ${calendars.id} IN
            (SELECT ${calendarEntity.calendar_id} FROM ${calendarEntity} WHERE ${linksToAnimals([animal])})
          ORDER BY ${calendars.dueDate}`,
    ),
  );

/** By the back end's number, which is also that of the notification about the task. */
export const getTaskByServerId = async (number: number): Promise<Task | undefined> =>
  (await shown(await TaskManager.where(and(eq(calendars.sv_id, number), present))))[0];

/** The animals of a task for which it has been done already; all by the back end's numbers. */
export async function getCompletedAnimals(task: number): Promise<Set<number>> {
  const { children = [] } = (await getTaskByServerId(task)) ?? {};
  const done = children.filter(
    ({ entityName, statusId }) => entityName === 'Cattle' && statusId === morphStatus.COMPLETED,
  );
  return new Set(done.map(({ entityId }) => entityId));
}

export const getTaskByLocalId = async (id: string): Promise<Task | undefined> =>
  (await shown(await TaskManager.where(and(eq(calendars.id, id), present))))[0];

/** A task as people write it down. */
export interface TaskForm {
  name: string;
  description: string;
  taskTypeId: number;
  /** The activity that is to be performed, as text. */
  taskTypeDesc?: string;
  dueDate: DateValue;
  remindMeDate: DateValue;
  durationId: number;
  links: TaskLink[];
}

const columns = ({ links, dueDate, remindMeDate, ...form }: Partial<TaskForm>) => ({
  ...form,
  ...(dueDate !== undefined && { dueDate: parseDateValue(dueDate).getTime() }),
  ...(remindMeDate !== undefined && { remindMeDate: parseDateValue(remindMeDate).getTime() }),
});

// What follows is stored on the phone; the next sync sends it.

export const addTask = (form: TaskForm): Promise<void> =>
  database.write(async (writer) => {
    const now = Date.now();
    const taskStatusId = morphStatus.PENDING;
    const row = { ...columns(form), taskStatusId, created_at: now, updated_at: now };
    const added = await TaskManager.insert(writer, [row]);
    await replaceLinks(
      writer,
      added.map((task) => ({ task, links: form.links })),
    );
  });

/**
 * Gives the task as it is now. Only what is otherwise than before waits to be sent; of new links that
 * is said by the names of those before.
 */
async function change(
  writer: Writer,
  id: string,
  values: Partial<TaskRow>,
  links: { links?: string[] } = {},
): Promise<TaskRow> {
  const task = await TaskManager.byLocalId(id, writer);
  if (!task) throw new Error('There is no such task');
  const changes = changedFields(task, values);
  const before = {
    ...Object.fromEntries(Object.keys(changes).map((name) => [name, task[name as keyof TaskRow]])),
    ...links,
  };
  if (Object.keys(before).length === 0) return task;
  const isKnown = task.sv_id !== NO_SERVER_ID;
  // One that was never sent goes out as a new task, and one that waits whole goes on doing so.
  const isWhole = !isKnown || (task.isUpdated && !task.changedFrom);
  const changed = {
    ...changes,
    updated_at: Date.now(),
    isUpdated: task.isUpdated || isKnown,
    changedFrom: isWhole ? null : { ...before, ...task.changedFrom },
  };
  await TaskManager.updateWhere(writer, eq(calendars.id, id), changed);
  return { ...task, ...changed };
}

/** `form` may hold no more than what was changed; `opened` are the links that were there to change. */
export const editTask = (id: string, form: Partial<TaskForm>, opened?: TaskLink[]): Promise<void> =>
  database.write(async (writer) => {
    const now = (await getTaskLinks([{ id }], writer)).get(id) ?? [];
    const links = mergeLinks(now, linkKeys(opened ?? now), form.links ?? now);
    const isSame = areSameLinks(links, now);
    const task = await change(writer, id, columns(form), isSame ? {} : { links: linkKeys(now) });
    if (!isSame) await replaceLinks(writer, [{ task, links }]);
  });

export const completeTask = (id: string): Promise<void> =>
  database.write(async (writer) => {
    const taskStatusId = morphStatus.COMPLETED;
    const { sv_id } = await change(writer, id, { taskStatusId });
    await completeNotificationsOf(writer, [sv_id], taskStatusId);
  });

export const deleteTask = (id: string): Promise<void> =>
  database.write(async (writer) => {
    const { isUpdated, sv_id } = await change(writer, id, { isDeleted: true });
    await deleteNotificationsOf(writer, [sv_id]);
    // The links of one that the back end may know go once that has deleted it, too.
    if (!isUpdated) await removeLinks(writer, [id]);
  });
