import { getTableName, sql } from 'drizzle-orm';
import type { Writer } from '@/database/database';
import { BatchManager } from './batches';
import { applyAnimalChanges } from './mechanism/animalChanges';
import { syncedKinds } from './syncedKinds';

const waiting = syncedKinds.map(
  ({ manager }) => `EXISTS (SELECT 1 FROM "${getTableName(manager.table)}" WHERE sv_id = 0)`,
);

/**
 * The back end has spoken of these animals, by its numbers: what was done to them and waits to be sent
 * still holds.
 */
export async function reapplyUnsentActivities(writer: Writer, animals: number[]): Promise<void> {
  // Mostly nothing waits, and the kinds need not be asked one by one.
  const [found] = await writer.rows(`SELECT ${waiting.join(' OR ')}`);
  if (!found?.[0]) return;
  const waits = sql`animalId IN (SELECT value FROM json_each(${JSON.stringify(animals)})) AND sv_id = 0`;
  const effects = (
    await Promise.all(syncedKinds.map((kind) => kind.getAnimalChanges(writer, waits)))
  ).flat();
  if (effects.length === 0) return;
  // In the order in which they were saved; the phone's clock may have been put right in between.
  const saved = await BatchManager.byLocalIds(
    [...new Set(effects.map(({ batch }) => batch))],
    writer,
  );
  const order = new Map(saved.map(({ id }, at) => [id, at]));
  const place = ({ batch }: { batch: string }) => order.get(batch) ?? 0;
  await applyAnimalChanges(
    writer,
    effects.sort((one, other) => place(one) - place(other)),
  );
}
