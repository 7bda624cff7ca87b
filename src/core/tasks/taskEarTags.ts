import { database } from '@/database/database';
import type { Animal, Task } from '@/store/recordTypes';
import { groupBy } from '@/utils/groupBy';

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
