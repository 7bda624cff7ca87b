import { getTableName, sql } from 'drizzle-orm';
import type { Writer } from '@/database/database';
import { refetchAnimalsInNextPull } from '../animals/refetchAnimalsInNextPull';
import { BatchManager } from './activityBatches';
import { type AnimalChange, applyAnimalChanges } from './mechanism/animalChanges';
import { syncedActivityKinds } from './syncedActivityKinds';

const tableHasPending = syncedActivityKinds.map(
  ({ manager }) => `EXISTS (SELECT 1 FROM "${getTableName(manager.table)}" WHERE sv_id = 0)`,
);

/** Returns the changes that unsent activities make to these animals. */
async function findUnsentChanges(
  writer: Writer,
  animalServerIds: number[],
): Promise<AnimalChange[]> {
  // Usually there are no unsent activities. One query for all kinds of activities finds this out
  // faster than one query for each kind.
  const [found] = await writer.rows(`SELECT ${tableHasPending.join(' OR ')}`);
  if (!found?.[0]) return [];
  const isPending = sql`animalId IN (SELECT value FROM json_each(${JSON.stringify(animalServerIds)})) AND sv_id = 0`;
  return (
    await Promise.all(syncedActivityKinds.map((kind) => kind.getAnimalChanges(writer, isPending)))
  ).flat();
}

/**
 * Changes animals again according to their unsent activities. Call this function after storing
 * pulled animals, because the server's values do not contain the changes of unsent activities.
 */
export async function reapplyUnsentActivities(
  writer: Writer,
  animalServerIds: number[],
): Promise<void> {
  const changes = await findUnsentChanges(writer, animalServerIds);
  if (changes.length === 0) return;
  // Applies the changes in the order in which the activities were stored. Their times are not
  // reliable, because the device's clock may have been corrected between two activities.
  const savedBatches = await BatchManager.byLocalIds(
    [...new Set(changes.map(({ batch }) => batch))],
    writer,
  );
  const order = new Map(savedBatches.map(({ id }, index) => [id, index]));
  const position = ({ batch }: { batch: string }) => order.get(batch) ?? 0;
  await applyAnimalChanges(
    writer,
    changes.sort((one, other) => position(one) - position(other)),
  );
}

/**
 * Makes the next pull fetch the animals of pulled activities again if they also have unsent ones,
 * such as a weighing that the server has refused. The animals were pulled before the activities, so
 * the unsent activities have replaced values that are newer.
 */
export async function refetchAnimalsWithUnsentActivities(
  writer: Writer,
  animalServerIds: number[],
): Promise<void> {
  const changes = await findUnsentChanges(writer, animalServerIds);
  const animals = changes.map(({ patch }) => patch.id);
  if (animals.length > 0) await refetchAnimalsInNextPull(writer, animals);
}
