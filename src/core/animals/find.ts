import { and, eq, inArray, ne, or } from 'drizzle-orm';
import { animalTypeIds, genderIds, statusIds } from '@/constants/ids';
import { database } from '@/database/database';
import { animal } from '@/database/tables/register';
import type { Animal } from '@/store/rows';
import { AnimalManager } from './table';

const { Bull, Cow, Calf, replacementHeifer } = animalTypeIds;

/** Bulls of any status: the sire of a calf may be sold by now. */
export const getSireAnimals = () =>
  AnimalManager.where(and(eq(animal.animalTypeId, Bull), eq(animal.isDeleted, false)));

const isFemale = or(
  inArray(animal.animalTypeId, [Cow, replacementHeifer]),
  and(eq(animal.animalTypeId, Calf), eq(animal.animalGenderId, genderIds.Heifer)),
);

export const getDamsAnimals = () =>
  AnimalManager.where(and(eq(animal.animalStatusId, statusIds.Active), isFemale));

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

/** Active animals that a breeding can name: it does so by the back end's number. */
export const getMates = (parent: 'bull' | 'cow') =>
  database.read
    .select({ id: animal.id, sv_id: animal.sv_id, visualId: animal.visualId, eid: animal.eid })
    .from(animal)
    .where(
      and(
        eq(animal.isDeleted, false),
        eq(animal.animalStatusId, statusIds.Active),
        ne(animal.sv_id, 0),
        parent === 'bull' ? eq(animal.animalTypeId, Bull) : isFemale,
      ),
    )
    .orderBy(animal.visualId);
