import { eq, inArray } from 'drizzle-orm';
import { morphStatus } from '@/constants/tasks';
import type { Row } from '@/database/createTableManager';
import type { Writer } from '@/database/database';
import { and } from '@/database/sqlConditions';
import { calendars } from '@/database/tables/tasks';
import { api } from '@/services/api';
import type { TaskRecord } from '@/services/taskApiTypes';
import { shareNextRun } from '@/utils/promises';
import {
  closeNotificationsOfFinishedTasks,
  deleteNotificationsOfTasks,
  updateNotificationsOfEvents,
} from '../notifications/tableManager';
import { pullChangesByPage } from '../shared/pullChangesByPage';
import { mapSkippingErrors } from '../shared/serverRecordsToRows';
import { toTaskRow } from './mapping';
import { TaskManager } from './tableManagers';
import {
  getLinkedRecordKeys,
  getLinksAfterChanges,
  getTaskLinks,
  replaceTaskLinks,
} from './taskLinks';

/**
 * Discards the unsent changes of this device to tasks that another user has deleted on the server.
 */
const discardChangesOfDeleted = (writer: Writer, rows: ReturnType<typeof toTaskRow>[]) =>
  TaskManager.updateWhere(
    writer,
    and(
      inArray(
        calendars.sv_id,
        rows.filter(({ isDeleted }) => isDeleted).map(({ sv_id }) => sv_id),
      ),
      eq(calendars.isUpdated, true),
    ),
    { isUpdated: false, changedFrom: null },
  );

/**
 * Finds tasks for which the user has changed the reminder but not the due date. If another user has
 * moved the due date, the reminder must move by the same time. Call `prepareReminders` before the
 * pulled tasks are stored, and the returned function afterwards: it returns the new times of the
 * reminders.
 */
async function prepareReminders(writer: Writer) {
  const pending = await TaskManager.where(eq(calendars.isUpdated, true), writer);
  const withNewReminder = pending.filter(
    ({ changedFrom }) =>
      changedFrom && 'remindMeDate' in changedFrom && !('dueDate' in changedFrom),
  );
  return async () => {
    const stored = await TaskManager.byLocalIds(
      withNewReminder.map(({ id }) => id),
      writer,
    );
    const dueDates = new Map(stored.map(({ id, dueDate }) => [id, dueDate]));
    return withNewReminder.map(({ id, dueDate, remindMeDate }) => ({
      id,
      remindMeDate: (dueDates.get(id) ?? dueDate) - (dueDate - remindMeDate),
    }));
  };
}

/**
 * Replaces the links of tasks by those that the server has sent. Keeps unsent changes of links that
 * were made on this device.
 */
export async function storeLinksFromServer(
  writer: Writer,
  tasks: Row<typeof calendars>[],
  records: TaskRecord[],
): Promise<void> {
  const serverLinks = new Map(
    records.map(({ id, flatTaskMorphs }) => [
      id,
      (flatTaskMorphs ?? []).map((link) => ({ ...link, statusId: link.morphStatusId })),
    ]),
  );
  const withChangedLinks = tasks.filter(({ changedFrom }) => changedFrom?.links);
  const localLinks = await getTaskLinks(withChangedLinks, writer);
  const mergedLinks = ({ id, sv_id, changedFrom }: Row<typeof calendars>) => {
    const links = serverLinks.get(sv_id) ?? [];
    const before = changedFrom?.links;
    return before ? getLinksAfterChanges(links, before, localLinks.get(id) ?? []) : links;
  };
  await replaceTaskLinks(
    writer,
    tasks.map((task) => ({ task, links: task.isDeleted ? [] : mergedLinks(task) })),
  );
  await TaskManager.updateEach(
    writer,
    withChangedLinks.map(({ id, sv_id, changedFrom }) => ({
      id,
      changedFrom: { ...changedFrom, links: getLinkedRecordKeys(serverLinks.get(sv_id) ?? []) },
    })),
  );
}

/**
 * Stores pulled tasks with their links to animals and workers. Keeps unsent changes that were made
 * on this device, both to columns and to links.
 */
async function storeTasks(writer: Writer, records: TaskRecord[]): Promise<void> {
  const rows = mapSkippingErrors(records, toTaskRow);
  const getReminders = await prepareReminders(writer);
  await discardChangesOfDeleted(writer, rows);
  await TaskManager.storePulled(writer, rows);
  await TaskManager.updateEach(writer, await getReminders());
  const stored = await TaskManager.byServerIds(
    rows.map(({ sv_id }) => sv_id),
    writer,
  );
  const mergedTasks = stored.filter(({ isUpdated, changedFrom }) => !isUpdated || changedFrom);
  await storeLinksFromServer(writer, mergedTasks, records);
  await updateNotificationsOfEvents(
    writer,
    mergedTasks.map(({ id }) => id),
  );
  const finished = mergedTasks.filter(({ taskStatusId }) => taskStatusId === morphStatus.COMPLETED);
  await closeNotificationsOfFinishedTasks(
    writer,
    finished.map(({ sv_id }) => sv_id),
  );
  const deleted = mergedTasks.filter(({ isDeleted }) => isDeleted);
  await deleteNotificationsOfTasks(
    writer,
    deleted.map(({ sv_id }) => sv_id),
  );
}

export const pullTasks = shareNextRun(() =>
  pullChangesByPage({
    key: 'calendars',
    request: api.GET_ALL_TASK,
    items: ({ tasks }) => tasks,
    store: storeTasks,
  }),
);
