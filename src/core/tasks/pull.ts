import { eq, inArray } from 'drizzle-orm';
import { morphStatus } from '@/constants/serverIds';
import { and } from '@/database/conditions';
import type { Writer } from '@/database/database';
import type { Row } from '@/database/tableManager';
import { calendars } from '@/database/tables/schedule';
import { api } from '@/services/api';
import type { TaskRecord } from '@/services/taskApiTypes';
import { completeNotificationsOf, deleteNotificationsOf } from '../notifications/tableManager';
import { mapSkippingErrors } from '../shared/mapSkippingErrors';
import { pullPages } from '../shared/pullPages';
import { shareNextRun } from '../shared/singleFlight';
import { toTaskRow } from './mapping';
import { TaskManager } from './tableManagers';
import { getTaskLinks, linkKeys, mergeLinks, replaceLinks } from './taskLinks';

/** What somebody else has deleted is gone, whatever was to be changed of it here. */
const giveUpDeleted = (writer: Writer, rows: ReturnType<typeof toTaskRow>[]) =>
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

/** Who has only chosen how long before a task to be reminded is so wherever others have moved the task. */
async function movedReminders(writer: Writer) {
  const waiting = await TaskManager.where(eq(calendars.isUpdated, true), writer);
  const chosen = waiting.filter(
    ({ changedFrom }) =>
      changedFrom && 'remindMeDate' in changedFrom && !('dueDate' in changedFrom),
  );
  return async () => {
    const now = await TaskManager.byLocalIds(
      chosen.map(({ id }) => id),
      writer,
    );
    const dueOf = new Map(now.map(({ id, dueDate }) => [id, dueDate]));
    return chosen.map(({ id, dueDate, remindMeDate }) => ({
      id,
      remindMeDate: (dueOf.get(id) ?? dueDate) - (dueDate - remindMeDate),
    }));
  };
}

/** What is done for the single animals goes by the back end, too. */
const linksIn = ({ flatTaskMorphs }: TaskRecord) =>
  (flatTaskMorphs ?? []).map((link) => ({ ...link, statusId: link.morphStatusId }));

/** Of a task that was changed here and not yet sent only the change outlives what others have done to it. */
async function storeTasks(writer: Writer, records: TaskRecord[]): Promise<void> {
  const rows = mapSkippingErrors(records, toTaskRow);
  const moved = await movedReminders(writer);
  await giveUpDeleted(writer, rows);
  await TaskManager.storePulled(writer, rows);
  await TaskManager.updateEach(writer, await moved());
  const pulled = new Map(records.map((record) => [record.id, linksIn(record)]));
  const stored = await TaskManager.byServerIds(
    rows.map(({ sv_id }) => sv_id),
    writer,
  );
  const asPulled = stored.filter(({ isUpdated, changedFrom }) => !isUpdated || changedFrom);
  const relinked = asPulled.filter(({ changedFrom }) => changedFrom?.links);
  const own = await getTaskLinks(relinked, writer);
  const linksNow = (task: Row<typeof calendars>) => {
    const now = pulled.get(task.sv_id) ?? [];
    const before = task.changedFrom?.links;
    return before ? mergeLinks(now, before, own.get(task.id) ?? []) : now;
  };
  await replaceLinks(
    writer,
    asPulled.map((task) => ({ task, links: task.isDeleted ? [] : linksNow(task) })),
  );
  await TaskManager.updateEach(
    writer,
    relinked.map(({ id, sv_id, changedFrom }) => ({
      id,
      changedFrom: { ...changedFrom, links: linkKeys(pulled.get(sv_id) ?? []) },
    })),
  );
  const finished = asPulled.filter(({ taskStatusId }) => taskStatusId === morphStatus.COMPLETED);
  await completeNotificationsOf(
    writer,
    finished.map(({ sv_id }) => sv_id),
    morphStatus.COMPLETED,
  );
  const deleted = asPulled.filter(({ isDeleted }) => isDeleted);
  await deleteNotificationsOf(
    writer,
    deleted.map(({ sv_id }) => sv_id),
  );
}

export const pullTasks = shareNextRun(() =>
  pullPages({
    key: 'calendars',
    request: api.GET_ALL_TASK,
    items: ({ tasks }) => tasks,
    store: storeTasks,
  }),
);
