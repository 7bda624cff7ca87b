import { between, eq, sql } from 'drizzle-orm';
import { morphStatus } from '@/constants/tasks';
import type { Row } from '@/database/createTableManager';
import { database, type Writer } from '@/database/database';
import { and } from '@/database/sqlConditions';
import { calendarEntity, calendars } from '@/database/tables/tasks';
import { fillPlaceholders } from '@/localization/fillPlaceholders';
import { t } from '@/localization/i18n';
import type { TaskLink } from '@/services/taskApiTypes';
import { createAsyncAction } from '@/store/asyncAction';
import type { Task } from '@/store/recordTypes';
import { getChangedFields } from '@/utils/mergeConcurrentChanges';
import { type DateValue, parseDateValue } from '@/utils/parseDates';
import {
  closeNotificationsOfFinishedTasks,
  deleteNotificationsOfTasks,
  updateNotificationsOfEvents,
} from '../notifications/tableManager';
import { NO_SERVER_ID } from '../shared/serverIds';
import { TaskManager } from './tableManagers';
import {
  areSameTaskLinks,
  getLinkedRecordKeys,
  getLinksAfterChanges,
  getTaskLinks,
  removeTaskLinks,
  replaceTaskLinks,
  taskLinksOfAnimalsCondition,
} from './taskLinks';

type TaskRow = Row<typeof calendars>;

const toIsoText = (time: number) => new Date(time).toISOString();

async function withLinks(rows: TaskRow[]): Promise<Task[]> {
  const links = await getTaskLinks(rows);
  return rows.map((row) => ({
    ...row,
    dueDate: toIsoText(row.dueDate),
    remindMeDate: toIsoText(row.remindMeDate),
    children: links.get(row.id) ?? [],
  }));
}

const isNotDeleted = eq(calendars.isDeleted, false);
/**
 * Matches tasks that users have planned. Tasks that the server has generated are shown as alerts
 * instead.
 */
const isPlanned = and(isNotDeleted, eq(calendars.isSystemGenerated, 0));

export const getPlannedTasksBetween = async ([from, to]: readonly [from: Date, to: Date]) =>
  withLinks(
    await TaskManager.where(
      and(isPlanned, between(calendars.dueDate, from.getTime(), to.getTime())),
    ),
  );

/** Matches tasks that users have planned and not completed yet. */
export const isOpen = and(isPlanned, eq(calendars.taskStatusId, morphStatus.PENDING));

/**
 * Returns the five open tasks whose due date is nearest to now, earliest first. So today's tasks
 * are included, even if there are many old or distant ones.
 */
export async function getOpenTasksNearestToToday() {
  const nearest = await TaskManager.find(
    sql`WHERE ${isOpen} ORDER BY abs(${calendars.dueDate} - ${Date.now()}) LIMIT 5`,
  );
  return withLinks(nearest.sort((one, other) => one.dueDate - other.dueDate));
}

export const getOpenTasksOfAnimal = async (animalServerId: number) =>
  withLinks(
    await TaskManager.find(
      sql`WHERE ${isOpen} AND ${calendars.id} IN
            (SELECT ${calendarEntity.calendar_id} FROM ${calendarEntity} WHERE ${taskLinksOfAnimalsCondition([animalServerId])})
          ORDER BY ${calendars.dueDate}`,
    ),
  );

/** Returns a task by its server id, which is also the server id of its notification. */
export const getTaskByServerId = async (serverId: number): Promise<Task | undefined> =>
  (await withLinks(await TaskManager.where(and(eq(calendars.sv_id, serverId), isNotDeleted))))[0];

export const getTaskByLocalId = async (id: string): Promise<Task | undefined> =>
  (await withLinks(await TaskManager.where(and(eq(calendars.id, id), isNotDeleted))))[0];

/** The values of the task form. */
export interface TaskFormValues {
  name: string;
  description: string;
  taskTypeId: number;
  /** The id of the activity type for which the task is planned, as text. */
  taskTypeDesc?: string;
  dueDate: DateValue;
  remindMeDate: DateValue;
  durationId: number;
  links: TaskLink[];
}

const toColumns = ({ links, dueDate, remindMeDate, ...form }: Partial<TaskFormValues>) => ({
  ...form,
  ...(dueDate !== undefined && { dueDate: parseDateValue(dueDate).getTime() }),
  ...(remindMeDate !== undefined && { remindMeDate: parseDateValue(remindMeDate).getTime() }),
});

// The following functions change tasks in the local database. The next sync sends the changes.

export const addTask = (form: TaskFormValues): Promise<void> =>
  database.write(async (writer) => {
    const now = Date.now();
    const taskStatusId = morphStatus.PENDING;
    const row = { ...toColumns(form), taskStatusId, created_at: now, updated_at: now };
    const added = await TaskManager.insert(writer, [row]);
    await replaceTaskLinks(
      writer,
      added.map((task) => ({ task, links: form.links })),
    );
  });

/** Returns the error that tells the user that another user has deleted a task. */
export const createDeletedTaskError = ({ name }: Pick<TaskRow, 'name'>) =>
  new Error(fillPlaceholders(t('RECORD_DELETED'), name ?? ''));

/**
 * Updates columns of a task and returns the task. For the next push, `changedFrom` keeps the
 * previous values of the changed columns. If the caller is going to change the links of the task,
 * `links` contains the keys of the previous links.
 */
async function updateTask(
  writer: Writer,
  id: string,
  values: Partial<TaskRow>,
  links: { links?: string[] } = {},
): Promise<TaskRow> {
  const task = await TaskManager.byLocalId(id, writer);
  if (!task) throw new Error('There is no such task');
  if (task.isDeleted && !values.isDeleted) throw createDeletedTaskError(task);
  const changes = getChangedFields(task, values);
  const before = {
    ...Object.fromEntries(Object.keys(changes).map((name) => [name, task[name as keyof TaskRow]])),
    ...links,
  };
  if (Object.keys(before).length === 0) return task;
  const hasServerId = task.sv_id !== NO_SERVER_ID;
  // `changedFrom` stays empty if the next push must send all columns: for tasks that were never sent,
  // and for tasks with an unsent change from an older app version, which did not store `changedFrom`.
  const sendsAllColumns = hasServerId ? task.isUpdated && !task.changedFrom : !task.isUpdated;
  const changed = {
    ...changes,
    updated_at: Date.now(),
    isUpdated: task.isUpdated || hasServerId,
    changedFrom: sendsAllColumns ? null : { ...before, ...task.changedFrom },
  };
  await TaskManager.updateWhere(writer, eq(calendars.id, id), changed);
  return { ...task, ...changed };
}

/**
 * Changes a task. `form` may contain only the changed values. `opened` contains the links that the
 * task had when the user opened the form.
 */
export const editTask = (
  id: string,
  form: Partial<TaskFormValues>,
  opened?: TaskLink[],
): Promise<void> =>
  database.write(async (writer) => {
    const now = (await getTaskLinks([{ id }], writer)).get(id) ?? [];
    const links = getLinksAfterChanges(now, getLinkedRecordKeys(opened ?? now), form.links ?? now);
    const isSame = areSameTaskLinks(links, now);
    const task = await updateTask(
      writer,
      id,
      toColumns(form),
      isSame ? {} : { links: getLinkedRecordKeys(now) },
    );
    if (!isSame) await replaceTaskLinks(writer, [{ task, links }]);
    await updateNotificationsOfEvents(writer, [id]);
  });

export const completeTask = (id: string): Promise<void> =>
  database.write(async (writer) => {
    const { sv_id } = await updateTask(writer, id, { taskStatusId: morphStatus.COMPLETED });
    await closeNotificationsOfFinishedTasks(writer, [sv_id]);
  });

export const deleteTask = (id: string): Promise<void> =>
  database.write(async (writer) => {
    const { isUpdated, sv_id } = await updateTask(writer, id, { isDeleted: true });
    await deleteNotificationsOfTasks(writer, [sv_id]);
    // If the server may have stored the task, its deletion must be sent first. The links of the
    // task are deleted after that.
    if (!isUpdated) await removeTaskLinks(writer, [id]);
  });

export const addNewEvent = createAsyncAction('ADD_NEW_EVENT', addTask);
export const updateEvent = createAsyncAction('UPDATE_EVENT', editTask);
/** Deletes a task by its local id. */
export const deleteEvent = createAsyncAction('DELETE_EVENT', deleteTask);
