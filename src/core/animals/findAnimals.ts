import { and, eq, inArray, ne, or, type SQL, sql } from 'drizzle-orm';
import { animalTypeIds, genderIds, statusIds } from '@/constants/animals';
import { database, type Writer } from '@/database/database';
import { animal } from '@/database/tables/animalsAndRanch';
import type { Animal } from '@/store/recordTypes';
import { AnimalManager } from './tableManager';

const { Bull, Cow, Calf, replacementHeifer } = animalTypeIds;

const isNotDeleted = eq(animal.isDeleted, false);
const isActive = eq(animal.animalStatusId, statusIds.Active);
const isBull = and(eq(animal.animalTypeId, Bull), ne(animal.animalGenderId, genderIds.Steer));
const isFemale = or(
  inArray(animal.animalTypeId, [Cow, replacementHeifer]),
  and(eq(animal.animalTypeId, Calf), eq(animal.animalGenderId, genderIds.Heifer)),
);

const parents = {
  /** Includes sold and dead bulls, because the sire of a calf may have been sold. */
  sire: isBull,
  dam: and(isActive, isFemale),
};

/**
 * Returns the current row of an animal from the database. Finds it by local id or, if that fails,
 * by server id.
 */
export async function findAnimalById({ id, sv_id }: Partial<Animal>): Promise<Animal | undefined> {
  const row = id ? await AnimalManager.byLocalId(id) : undefined;
  return row ?? (sv_id ? AnimalManager.byServerId(sv_id) : undefined);
}

export const getAnimalsByServerIds = (serverIds: number[]) => AnimalManager.byServerIds(serverIds);

/**
 * Selects animals that a form can offer. Leaves out animals without a server id, because requests
 * must contain this id.
 */
const selectChoices = (...conditions: (SQL | undefined)[]) =>
  database.read
    .select({ id: animal.id, sv_id: animal.sv_id, visualId: animal.visualId, eid: animal.eid })
    .from(animal)
    .where(and(ne(animal.sv_id, 0), ...conditions))
    .orderBy(animal.visualId);

/** Returns the active bulls or females that can be selected for a breeding. */
export const getBullsOrFemalesForBreeding = (parent: 'bull' | 'cow') =>
  selectChoices(isNotDeleted, isActive, parent === 'bull' ? isBull : isFemale);

/**
 * Returns the possible sires or dams of an animal. `chosen` is the server id of the current parent,
 * which is always included.
 */
export const getPossibleParents = (
  parent: keyof typeof parents,
  { id, chosen }: { id: string; chosen: number },
) =>
  selectChoices(
    ne(animal.id, id),
    or(and(parents[parent], isNotDeleted), eq(animal.sv_id, chosen)),
  );

/** Returns whether another animal has this ear tag. Deleted animals are checked, too. */
export const isEarTagTaken = async (tag: string, { id }: { id: string }) =>
  (await database.read.$count(
    animal,
    and(eq(sql`lower(${animal.visualId})`, tag.toLowerCase()), ne(animal.id, id)),
  )) > 0;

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
