import { getTableName, inArray, sql } from 'drizzle-orm';
import { statusIds } from '@/constants/ids';
import { and } from '@/database/conditions';
import type { Writer } from '@/database/database';
import type { Patch } from '@/database/tableManager';
import { animal } from '@/database/tables/register';
import { groupBy } from '@/utils/groupBy';
import { AnimalManager } from '../animals/table';
import { BatchManager } from './batches';
import { syncedKinds } from './catalogue';
import { gone } from './kinds/gone';
import { openWhoeverIsNothing } from './mechanism/recording';

const waiting = syncedKinds.map(
  ({ manager }) => `EXISTS (SELECT 1 FROM "${getTableName(manager.table)}" WHERE sv_id = 0)`,
);

const columnsOf = (patch: object) => Object.keys(patch).sort().join();

/** What waits to be sent still holds for its animals, whatever a pull has said about them. */
export async function keepUnsentEffects(writer: Writer): Promise<void> {
  // Mostly nothing waits, and the kinds need not be asked one by one.
  const [found] = await writer.rows(`SELECT ${waiting.join(' OR ')}`);
  if (!found?.[0]) return;
  const effects = (await Promise.all(syncedKinds.map((kind) => kind.unsentEffects(writer)))).flat();
  if (effects.length === 0) return;
  // In the order in which they were saved; the phone's clock may have been put right in between.
  const saved = await BatchManager.byLocalIds(
    [...new Set(effects.map(({ batch }) => batch))],
    writer,
  );
  const order = new Map(saved.map(({ id }, at) => [id, at]));
  const place = ({ batch }: { batch: string }) => order.get(batch) ?? 0;
  const byAnimal = new Map<string, Patch<typeof animal>>();
  for (const { patch } of effects.sort((one, other) => place(one) - place(other))) {
    byAnimal.set(patch.id, { ...byAnimal.get(patch.id), ...patch });
  }
  for (const alike of groupBy([...byAnimal.values()], columnsOf).values()) {
    await AnimalManager.patchEach(writer, alike);
  }
  // Others may have sold one meanwhile that was moved here.
  const sold = inArray(animal.animalStatusId, [statusIds.Dead, statusIds.Sold]);
  const ids = JSON.stringify([...byAnimal.keys()]);
  const changed = sql`${animal.id} IN (SELECT value FROM json_each(${ids}))`;
  await AnimalManager.patch(writer, and(sold, changed), gone);
  const opened = effects.filter(({ opens }) => opens).map(({ patch }) => patch.id);
  if (opened.length > 0) await openWhoeverIsNothing(writer, opened);
}
