import { sql } from 'drizzle-orm';
import type { Writer } from '@/database/database';
import { animal } from '@/database/tables/register';
import { AnimalManager } from './table';

/**
 * Animals by the names that they have now. Since somebody chose one, the back end may have numbered
 * it, or a row that a lost answer had doubled may have gone.
 */
export async function calledNow<Chosen extends { id: number; animalLocalId: string }>(
  writer: Writer,
  chosen: Chosen[],
): Promise<Chosen[]> {
  const localIds = JSON.stringify(chosen.map(({ animalLocalId }) => animalLocalId));
  const rows = await writer
    .select({ id: animal.id, sv_id: animal.sv_id })
    .from(animal)
    .where(sql`${animal.id} IN (SELECT value FROM json_each(${localIds}))`);
  const numbers = new Map(rows.map(({ id, sv_id }) => [id, sv_id]));
  const gone = chosen.filter(({ animalLocalId }) => !numbers.has(animalLocalId));
  const heirs = await AnimalManager.localIds(
    writer,
    gone.map(({ id }) => id),
  );
  return chosen.map((one) => ({
    ...one,
    id: numbers.get(one.animalLocalId) || one.id,
    animalLocalId: heirs.get(one.id) ?? one.animalLocalId,
  }));
}
