import type { Writer } from '@/database/database';
import { AnimalManager } from './tableManager';

/**
 * Animals by the names that they have now. Since somebody chose one, the back end may have numbered
 * it, or a row that a lost answer had doubled may have gone.
 */
export async function withCurrentIds<Chosen extends { id: number; animalLocalId: string }>(
  writer: Writer,
  chosen: Chosen[],
): Promise<Chosen[]> {
  const localIds = JSON.stringify(chosen.map(({ animalLocalId }) => animalLocalId));
  const rows = await writer.rows(
    'SELECT id, sv_id FROM animal WHERE id IN (SELECT value FROM json_each(?))',
    [localIds],
  );
  const numbers = new Map(rows as [string, number][]);
  const gone = chosen.filter(({ animalLocalId }) => !numbers.has(animalLocalId));
  const heirs = await AnimalManager.localIdsByServerId(
    writer,
    gone.map(({ id }) => id),
  );
  return chosen.map((one) => {
    const id = numbers.get(one.animalLocalId) || one.id;
    const animalLocalId = heirs.get(one.id) ?? one.animalLocalId;
    const isCalledSo = id === one.id && animalLocalId === one.animalLocalId;
    return isCalledSo ? one : { ...one, id, animalLocalId };
  });
}
