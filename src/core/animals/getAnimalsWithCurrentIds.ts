import type { Writer } from '@/database/database';
import { AnimalManager } from './tableManager';

/**
 * Returns the selected animals with their current ids, and the time of their latest change. Since
 * the user has selected an animal, it may have got a server id, or its row may have been deleted as
 * a duplicate of another one.
 */
export async function getAnimalsWithCurrentIds<
  Selected extends { id: number; animalLocalId: string },
>(writer: Writer, selected: Selected[]): Promise<{ animals: Selected[]; latestChange: number }> {
  const localIds = JSON.stringify(selected.map(({ animalLocalId }) => animalLocalId));
  const rows = (await writer.rows(
    'SELECT id, sv_id, updated_at FROM animal WHERE id IN (SELECT value FROM json_each(?))',
    [localIds],
  )) as [id: string, sv_id: number, updated_at: number][];
  const serverIds = new Map(rows.map(([id, sv_id]) => [id, sv_id]));
  const deleted = selected.filter(({ animalLocalId }) => !serverIds.has(animalLocalId));
  const newLocalIds = await AnimalManager.localIdsByServerId(
    writer,
    deleted.map(({ id }) => id),
  );
  const animals = selected.map((animal) => {
    const id = serverIds.get(animal.animalLocalId) || animal.id;
    const animalLocalId = newLocalIds.get(animal.id) ?? animal.animalLocalId;
    const isUnchanged = id === animal.id && animalLocalId === animal.animalLocalId;
    return isUnchanged ? animal : { ...animal, id, animalLocalId };
  });
  const latestChange = rows.reduce((latest, [, , updatedAt]) => Math.max(latest, updatedAt), 0);
  return { animals, latestChange };
}
