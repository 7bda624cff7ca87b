import { eq, ne, type SQL } from 'drizzle-orm';
import { and, or } from '@/database/conditions';
import { database, type Writer } from '@/database/database';
import { localIdCreatedAt } from '@/database/localId';
import type { Row } from '@/database/tableManager';
import { calendarEntity, calendars } from '@/database/tables/schedule';
import { watermarks } from '@/database/watermarks';
import { api } from '@/services/api';
import { isRejected, requireSuccess } from '@/services/http/responseEnvelope';
import { createSessionGuard } from '@/services/session/sessionGuard';
import type { TaskRecord } from '@/services/taskApiTypes';
import { deepEqualObjects } from '@/utils/deepEqualObjects';
import { changedFields } from '@/utils/mergeChanges';
import { deleteNotificationsOf } from '../notifications/tableManager';
import { pushInSequence, pushPending } from '../shared/pushPending';
import { NO_SERVER_ID } from '../shared/serverIds';
import { columnsFromResponse, editableColumns, toTaskRequest } from './mapping';
import { pullTasks } from './pull';
import { TaskLinkManager, TaskManager } from './tableManagers';
import { getTaskLinks, linkKeys, removeLinks, taskColumnsOfLink } from './taskLinks';

const { id, sv_id, isDeleted, isUpdated } = calendars;

const unknown = eq(sv_id, NO_SERVER_ID);
const changed = eq(isUpdated, true);
const deleted = eq(isDeleted, true);

/**
 * What has to be told about. A task that was deleted before it was ever sent has not; of one that was
 * sent without an answer the back end may know.
 */
const waits = or(changed, and(unknown, eq(isDeleted, false)));
/** Also a deleted one, as long as only the back end knows its number. */
const toSave = and(waits, or(unknown, eq(isDeleted, false)));
const toDelete = and(changed, deleted, ne(sv_id, NO_SERVER_ID));

/** A task with what a request tells of it. */
async function read(writer: Writer, condition: SQL) {
  const task = await TaskManager.first(condition, writer);
  if (!task) return undefined;
  const links = (await getTaskLinks([task], writer)).get(task.id) ?? [];
  return { task, links: links.map(({ entityName, entityId }) => ({ entityName, entityId })) };
}
type Sent = NonNullable<Awaited<ReturnType<typeof read>>>;

/** What has been changed since a task was sent, as the back end has it. */
const changedSince = (sent: Sent, now: Sent) =>
  changedFields<Record<string, unknown>>(
    { ...editableColumns(now.task), links: linkKeys(now.links) },
    { ...editableColumns(sent.task), links: linkKeys(sent.links) },
  );

/** The task as it is now. From here on the back end may know it, so a deletion has to be sent. */
function takeOut(taskId: string): Promise<Sent | undefined> {
  const stillSignedIn = createSessionGuard();
  return database.write(async (writer) => {
    stillSignedIn();
    const one = eq(id, taskId);
    await TaskManager.updateWhere(writer, and(one, toSave), { isUpdated: true });
    return read(writer, and(one, toSave));
  });
}

/**
 * After an answer that was lost, a pull may have brought the task as a row of its own, and somebody
 * may have worked with that one. The row that says most recently what people want stays.
 */
async function settleTwin(writer: Writer, number: number, own: Sent, isAsSent: boolean) {
  const twin = await TaskManager.first(and(eq(sv_id, number), ne(id, own.task.id)), writer);
  if (!twin) return own.task.id;
  // Who deletes one of two leaves the other. A twin that came after the deletion is the deleted task.
  const wasOneOfTwo = own.task.isDeleted && localIdCreatedAt(twin.id) <= own.task.updated_at;
  const staysTwin = !twin.isDeleted && (wasOneOfTwo || (isAsSent && twin.isUpdated));
  const gone = staysTwin ? own.task.id : twin.id;
  await removeLinks(writer, [gone]);
  await writer.delete(calendars).where(eq(id, gone));
  // The twin's notification went with it, and tells of this task too.
  if (!staysTwin && twin.isDeleted)
    await watermarks.rewind(writer, 'notification', twin.created_at);
  return staysTwin ? twin.id : own.task.id;
}

/** Somebody may have changed the task while it was on its way: then it goes on waiting. */
async function accept(writer: Writer, sent: Sent, record: TaskRecord): Promise<void> {
  const one = eq(id, sent.task.id);
  const now = await read(writer, one);
  if (!now) return;
  const isAsSent = deepEqualObjects(now, sent);
  if ((await settleTwin(writer, record.id, now, isAsSent)) !== now.task.id) return;
  const isDone = isAsSent && !now.task.isDeleted;
  // Somebody else may have deleted it before.
  const { isDeleted } = record;
  const values = isDone
    ? { ...columnsFromResponse(record), isDeleted, isUpdated: false, changedFrom: null }
    : { sv_id: record.id, changedFrom: changedSince(sent, now) };
  await TaskManager.updateWhere(writer, one, values);
  if (isDone && isDeleted) {
    await removeLinks(writer, [now.task.id]);
    await deleteNotificationsOf(writer, [record.id]);
    return;
  }
  const links = eq(calendarEntity.calendar_id, now.task.id);
  await TaskLinkManager.updateWhere(writer, links, taskColumnsOfLink({ ...now.task, ...values }));
}

/** The back end has said that it does not take a new task: deleting it concerns nobody else. */
const refused = (taskId: string) =>
  database.write(async (writer) => {
    const task = and(eq(id, taskId), unknown);
    await TaskManager.updateWhere(writer, task, { isUpdated: false });
    const isGone = await TaskManager.first(and(task, deleted), writer);
    if (isGone) await removeLinks(writer, [taskId]);
  });

const called = ({ name }: Row<typeof calendars>) => ({ what: 'SCHEDULE', which: [name] });

const saving = (name: string, waiting: () => Promise<Row<typeof calendars>[]>) =>
  pushPending({
    name,
    describe: called,
    pending: waiting,
    async send({ id }) {
      const sent = await takeOut(id);
      if (!sent) return async () => {};
      try {
        const { result } = requireSuccess(
          await api.CALENDAR_TASK_ADD_EDIT(toTaskRequest(sent.task, sent.links)),
        );
        return (writer) => accept(writer, sent, result.taskMorphs);
      } catch (error) {
        if (isRejected(error)) await refused(id);
        throw error;
      }
    },
  });

const additions = saving('tasks', () => TaskManager.where(and(toSave, unknown)));

/** They travel whole: what nobody has changed here is sent as others have left it by now. */
const changes = saving('changed tasks', async () => {
  const edited = and(toSave, ne(sv_id, NO_SERVER_ID));
  if ((await TaskManager.where(edited)).length > 0) await pullTasks();
  return TaskManager.where(edited);
});

const deletions = pushPending({
  name: 'deleted tasks',
  describe: called,
  pending: () => TaskManager.where(toDelete),
  async send(task) {
    requireSuccess(
      await api.CALENDAR_TASK_ADD_DELETE({ taskIds: [task.sv_id], frontendBatchId: task.id }),
    );
    return async (writer) => {
      await removeLinks(writer, [task.id]);
      await writer.delete(calendars).where(eq(id, task.id));
    };
  },
});

const changedLink = eq(calendarEntity.isUpdated, true);

/** What was done, or ignored, for a single animal. */
const statuses = pushPending({
  name: 'what was done of tasks',
  describe: () => ({ what: 'SCHEDULE', which: [] }),
  pending: () => TaskLinkManager.where(changedLink),
  // One activity may be done to the whole herd.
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
  push: pushInSequence(additions, changes, deletions, statuses),
  unsent: async () => [
    ...(await TaskManager.where(waits)),
    ...(await TaskLinkManager.where(changedLink)),
  ],
};
