import { eq, ne, type SQL } from 'drizzle-orm';
import type { Row } from '@/database/createTableManager';
import { database, type Writer } from '@/database/database';
import { getCreationTimeOfLocalId } from '@/database/localId';
import { watermarks } from '@/database/pullWatermarks';
import { and, or } from '@/database/sqlConditions';
import { calendarEntity, calendars } from '@/database/tables/tasks';
import { api } from '@/services/api';
import { isRejectedByServer, requireSuccess } from '@/services/http/responseEnvelopeAndErrors';
import { createSessionGuard } from '@/services/session/sessionGuard';
import type { TaskRecord } from '@/services/taskApiTypes';
import { getChangedFields } from '@/utils/mergeConcurrentChanges';
import { deepEqualObjects } from '@/utils/objectsAndLists';
import { deleteNotificationsOfTasks } from '../notifications/tableManager';
import { createPush, createPushSequence } from '../shared/createPush';
import { NO_SERVER_ID } from '../shared/serverIds';
import { pickEditableTaskColumns, toTaskColumns, toTaskRequest } from './mapping';
import { pullTasks, storeLinksFromServer } from './pull';
import { TaskLinkManager, TaskManager } from './tableManagers';
import {
  getLinkedRecordKeys,
  getTaskColumnsForLinkRow,
  getTaskLinks,
  parseLinkedRecordKey,
  removeTaskLinks,
} from './taskLinks';

const { id, sv_id, isDeleted, isUpdated } = calendars;

const isNew = eq(sv_id, NO_SERVER_ID);
const hasChanges = eq(isUpdated, true);
const wasDeleted = eq(isDeleted, true);

/**
 * Matches tasks with unsent changes, except new tasks that were deleted before they were ever sent.
 * If a new task was sent but the response was lost, `isUpdated` is true, so the deletion of the
 * task is sent.
 */
const isPending = or(hasChanges, and(isNew, eq(isDeleted, false)));
/**
 * Matches tasks that must be added or changed on the server. This includes deleted tasks without a
 * server id: the server's response contains the id, which is needed to delete the task there.
 */
const toSave = and(isPending, or(isNew, eq(isDeleted, false)));
const toDelete = and(hasChanges, wasDeleted, ne(sv_id, NO_SERVER_ID));

async function readWithLinks(writer: Writer, condition: SQL) {
  const task = await TaskManager.first(condition, writer);
  if (!task) return undefined;
  const links = (await getTaskLinks([task], writer)).get(task.id) ?? [];
  return { task, links: links.map(({ entityName, entityId }) => ({ entityName, entityId })) };
}
type TaskWithLinks = NonNullable<Awaited<ReturnType<typeof readWithLinks>>>;

/**
 * Returns the columns and links of a task that differ from what was sent to the server, with the
 * values that were sent. A deletion always differs, because it needs its own request.
 */
const sentValuesOfChanges = (sent: TaskWithLinks, now: TaskWithLinks) =>
  getChangedFields<Record<string, unknown>>(
    { ...pickEditableTaskColumns(now.task), links: getLinkedRecordKeys(now.links) },
    {
      ...pickEditableTaskColumns(sent.task),
      isDeleted: false,
      links: getLinkedRecordKeys(sent.links),
    },
  );

/**
 * Returns a new task as it was first sent. If the response was lost, another user may have changed
 * the task since. The server ignores a repeated request, and this user's changes are sent after it.
 */
function toFirstSent({ task, links }: TaskWithLinks): TaskWithLinks {
  const { links: linkedRecordKeys, ...columns } = task.changedFrom ?? {};
  return {
    task: { ...task, ...columns },
    links: linkedRecordKeys?.map(parseLinkedRecordKey) ?? links,
  };
}

/**
 * Returns the task to send, or `undefined` if the task has no unsent changes any more. Sets
 * `isUpdated`: from now on, the server may have stored the task, so if the user deletes the task,
 * the deletion must be sent.
 */
function readToSend(taskId: string): Promise<TaskWithLinks | undefined> {
  const stillSignedIn = createSessionGuard();
  return database.write(async (writer) => {
    stillSignedIn();
    const condition = and(eq(id, taskId), toSave);
    await TaskManager.updateWhere(writer, condition, { isUpdated: true });
    const now = await readWithLinks(writer, condition);
    return now?.task.sv_id === NO_SERVER_ID ? toFirstSent(now) : now;
  });
}

/**
 * Deletes one of two rows of the same task, and returns the id of the remaining row. A task has two
 * rows if the response to its first push was lost and a pull has then inserted the task again. The
 * row that the user changed last is kept.
 */
async function deleteDuplicate(
  writer: Writer,
  serverId: number,
  own: TaskWithLinks,
  isAsSent: boolean,
) {
  const duplicate = await TaskManager.first(and(eq(sv_id, serverId), ne(id, own.task.id)), writer);
  if (!duplicate) return own.task.id;
  // If the user saw the same task twice and deleted only one of the two rows, the task is kept. If
  // the user deleted the task before the second row was inserted, the task is deleted on the
  // server.
  const wasOneOfTwo =
    own.task.isDeleted && getCreationTimeOfLocalId(duplicate.id) <= own.task.updated_at;
  const keepsDuplicate = !duplicate.isDeleted && (wasOneOfTwo || (isAsSent && duplicate.isUpdated));
  const deletedId = keepsDuplicate ? own.task.id : duplicate.id;
  await removeTaskLinks(writer, [deletedId]);
  await writer.delete(calendars).where(eq(id, deletedId));
  // Pulls have stored other users' changes only in the duplicate row. The next pull fetches these
  // changes again.
  if (!keepsDuplicate) await watermarks.rewind(writer, 'calendars', duplicate.created_at);
  // When the user deleted the duplicate row, the app also deleted the notification of the task. The
  // next pull fetches the notification again.
  if (!keepsDuplicate && duplicate.isDeleted)
    await watermarks.rewind(writer, 'notification', duplicate.created_at);
  return keepsDuplicate ? duplicate.id : own.task.id;
}

/**
 * Stores the server's response to a sent task. If the user has changed the task since it was sent,
 * the task is sent again later.
 */
async function storeResponse(
  writer: Writer,
  sent: TaskWithLinks,
  record: TaskRecord,
): Promise<void> {
  const isSentTask = eq(id, sent.task.id);
  const now = await readWithLinks(writer, isSentTask);
  if (!now) return;
  const isAsSent = deepEqualObjects(now, sent);
  if ((await deleteDuplicate(writer, record.id, now, isAsSent)) !== now.task.id) return;
  const isFullySent = isAsSent && !now.task.isDeleted;
  // The server's response tells whether another user has deleted the task in the meantime.
  const { isDeleted } = record;
  const values = isFullySent
    ? { ...toTaskColumns(record), isDeleted, isUpdated: false, changedFrom: null }
    : { sv_id: record.id, changedFrom: sentValuesOfChanges(sent, now) };
  await TaskManager.updateWhere(writer, isSentTask, values);
  if (isFullySent && isDeleted) {
    await removeTaskLinks(writer, [now.task.id]);
    await deleteNotificationsOfTasks(writer, [record.id]);
    return;
  }
  const links = eq(calendarEntity.calendar_id, now.task.id);
  await TaskLinkManager.updateWhere(
    writer,
    links,
    getTaskColumnsForLinkRow({ ...now.task, ...values }),
  );
  // The server removes animals from the task that were sold or have died in the meantime.
  if (record.flatTaskMorphs)
    await storeLinksFromServer(writer, [{ ...now.task, ...values }], [record]);
}

/**
 * Marks a new task that the server has rejected as never sent. If the user deletes it, the deletion
 * then need not be sent.
 */
const storeRejection = (taskId: string) =>
  database.write(async (writer) => {
    const task = and(eq(id, taskId), isNew);
    await TaskManager.updateWhere(writer, task, { isUpdated: false, changedFrom: null });
    const deletedTask = await TaskManager.first(and(task, wasDeleted), writer);
    if (deletedTask) await removeTaskLinks(writer, [taskId]);
  });

const describeTask = ({ name }: Row<typeof calendars>) => ({ what: 'SCHEDULE', which: [name] });

const createSavePush = (name: string, pending: () => Promise<Row<typeof calendars>[]>) =>
  createPush({
    name,
    describe: describeTask,
    pending,
    async send({ id }) {
      const sent = await readToSend(id);
      if (!sent) return async () => {};
      try {
        const { result } = requireSuccess(
          await api.CALENDAR_TASK_ADD_EDIT(toTaskRequest(sent.task, sent.links)),
        );
        return (writer) => storeResponse(writer, sent, result.taskMorphs);
      } catch (error) {
        if (isRejectedByServer(error)) await storeRejection(id);
        throw error;
      }
    },
  });

const additions = createSavePush('tasks', () => TaskManager.where(and(toSave, isNew)));

/**
 * Sends changed tasks. A request contains the whole task, so a pull first updates the values that
 * were not changed on this device.
 */
const changes = createSavePush('changed tasks', async () => {
  const edited = and(toSave, ne(sv_id, NO_SERVER_ID));
  if ((await TaskManager.where(edited)).length > 0) await pullTasks();
  return TaskManager.where(edited);
});

const deletions = createPush({
  name: 'deleted tasks',
  describe: describeTask,
  pending: () => TaskManager.where(toDelete),
  async send(task) {
    requireSuccess(
      await api.CALENDAR_TASK_ADD_DELETE({ taskIds: [task.sv_id], frontendBatchId: task.id }),
    );
    return async (writer) => {
      await removeTaskLinks(writer, [task.id]);
      await writer.delete(calendars).where(eq(id, task.id));
    };
  },
});

const changedLink = eq(calendarEntity.isUpdated, true);

/** Sends the status that single animals have in tasks, such as completed or ignored. */
const statuses = createPush({
  name: 'what was done of tasks',
  describe: () => ({ what: 'SCHEDULE', which: [] }),
  pending: () => TaskLinkManager.where(changedLink),
  // Sends six requests at the same time: each animal needs its own request, and one activity may
  // complete the tasks of many animals.
  concurrency: 6,
  async send(link) {
    const { taskId, entityId, entityName, statusId: morphStatusId } = link;
    if (taskId === NO_SERVER_ID) return undefined;
    requireSuccess(
      await api.UPDATE_CALENDER_ENTITY({
        taskId,
        entityId,
        entityName,
        morphStatusId,
        frontendBatchId: link.id,
      }),
    );
    const asSent = and(eq(calendarEntity.id, link.id), eq(calendarEntity.statusId, morphStatusId));
    return (writer) => TaskLinkManager.updateWhere(writer, asSent, { isUpdated: false });
  },
});

export const taskPush = {
  push: createPushSequence(additions, changes, deletions, statuses),
  unsent: async () => [
    ...(await TaskManager.where(isPending)),
    ...(await TaskLinkManager.where(changedLink)),
  ],
};
