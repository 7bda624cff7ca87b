import type { Animal } from '@/store/recordTypes';
import { AnimalManager } from './tableManager';

/**
 * Returns the animal to which each record refers. Finds it by local id or, if that fails, by server
 * id.
 */
export async function getAllAnimalsId(
  records: { animalId: number; animalLocalId: string }[],
): Promise<(Animal | undefined)[]> {
  const [withLocalId, withServerId] = await Promise.all([
    AnimalManager.byLocalIds(records.map(({ animalLocalId }) => animalLocalId)),
    AnimalManager.byServerIds(records.map(({ animalId }) => animalId)),
  ]);
  const byLocalId = new Map(withLocalId.map((row) => [row.id, row]));
  const byServerId = new Map(withServerId.map((row) => [row.sv_id, row]));
  return records.map(
    ({ animalId, animalLocalId }) => byLocalId.get(animalLocalId) ?? byServerId.get(animalId),
  );
}
