import { and, eq, inArray, or } from 'drizzle-orm';
import { animalTypeIds, genderIds, statusIds } from '@/constants/ids';
import { animal } from '@/database/tables/register';
import type { Animal } from '@/store/rows';
import { AnimalManager } from './table';

const { Bull, Cow, Calf, replacementHeifer } = animalTypeIds;

/** Bulls of any status: the sire of a calf may be sold by now. */
export const getSireAnimals = () =>
  AnimalManager.where(and(eq(animal.animalTypeId, Bull), eq(animal.isDeleted, false)));

export const getDamsAnimals = () =>
  AnimalManager.where(
    and(
      eq(animal.animalStatusId, statusIds.Active),
      or(
        inArray(animal.animalTypeId, [Cow, replacementHeifer]),
        and(eq(animal.animalTypeId, Calf), eq(animal.animalGenderId, genderIds.Heifer)),
      ),
    ),
  );

/** The animal that each record names: by its local id, or else by the back end's number. */
export async function getAllAnimalsId(
  records: { animalId: number; animalLocalId: string }[],
): Promise<(Animal | undefined)[]> {
  const [local, numbered] = await Promise.all([
    AnimalManager.byLocalIds(records.map(({ animalLocalId }) => animalLocalId)),
    AnimalManager.byServerIds(records.map(({ animalId }) => animalId)),
  ]);
  const byLocalId = new Map(local.map((row) => [row.id, row]));
  const byServerId = new Map(numbered.map((row) => [row.sv_id, row]));
  return records.map(
    ({ animalId, animalLocalId }) => byLocalId.get(animalLocalId) ?? byServerId.get(animalId),
  );
}
