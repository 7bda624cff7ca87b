import type { Writer } from '@/database/database';
import { api } from '@/services/api';
import type { TaskRecord } from '@/services/taskRecords';
import { dropNotifications } from '../notifications/table';
import { pullPages } from '../shared/pullPages';
import { readable } from '../shared/readable';
import { inTurn } from '../shared/singleFlight';
import { noteZone } from './followZone';
import { pulledTask } from './mapping';
import { TaskManager } from './table';
import { replaceLinks } from './taskLinks';

/** A task that was changed here and not yet sent keeps its change, and its links with it. */
async function storeTasks(writer: Writer, records: TaskRecord[]): Promise<void> {
  await noteZone(writer);
  const rows = readable(records, pulledTask);
  await TaskManager.storePulled(writer, rows);
  const links = new Map(records.map((record) => [record.id, record.flatTaskMorphs ?? []]));
  const stored = await TaskManager.byServerIds(
    rows.map(({ sv_id }) => sv_id),
    writer,
  );
  const asPulled = stored.filter(({ isUpdated }) => !isUpdated);
  await replaceLinks(
    writer,
    asPulled.map((task) => ({
      task,
      links: (task.isDeleted ? [] : (links.get(task.sv_id) ?? [])).map((link) => ({
        ...link,
        statusId: link.morphStatusId,
      })),
    })),
  );
  const deleted = asPulled.filter(({ isDeleted }) => isDeleted);
  await dropNotifications(
    writer,
    deleted.map(({ sv_id }) => sv_id),
  );
}

export const pullTasks = inTurn(() =>
  pullPages({
    key: 'calendars',
    request: api.GET_ALL_TASK,
    items: ({ tasks }) => tasks,
    store: storeTasks,
  }),
);
