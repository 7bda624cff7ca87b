import { and, eq, inArray, ne, or, type SQL, sql } from 'drizzle-orm';
import { animalTypeIds, genderIds, statusIds } from '@/constants/serverIds';
import { database } from '@/database/database';
import { animal } from '@/database/tables/ranch';
import type { Animal } from '@/store/rows';
import { AnimalManager } from './tableManager';

const { Bull, Cow, Calf, replacementHeifer } = animalTypeIds;

const isThere = eq(animal.isDeleted, false);
const isActive = eq(animal.animalStatusId, statusIds.Active);
const isBull = and(eq(animal.animalTypeId, Bull), ne(animal.animalGenderId, genderIds.Steer));
const isFemale = or(
  inArray(animal.animalTypeId, [Cow, replacementHeifer]),
  and(eq(animal.animalTypeId, Calf), eq(animal.animalGenderId, genderIds.Heifer)),
);

const parents = {
  /** Of any status: the sire of a calf may be sold by now. */
  sire: isBull,
  dam: and(isActive, isFemale),
};

/** An animal as it stands in the register; whoever asks may know no more than its number. */
export async function findAnimal({ id, sv_id }: Partial<Animal>): Promise<Animal | undefined> {
  const known = id ? await AnimalManager.byLocalId(id) : undefined;
  return known ?? (sv_id ? AnimalManager.byServerId(sv_id) : undefined);
}

/** Whom somebody has named by the back end's numbers. */
export const getAnimalsByServerIds = (numbers: number[]) => AnimalManager.byServerIds(numbers);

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

/** To choose from: whoever is named elsewhere is named by the back end's number. */
const choices = (...conditions: (SQL | undefined)[]) =>
  database.read
    .select({ id: animal.id, sv_id: animal.sv_id, visualId: animal.visualId, eid: animal.eid })
    .from(animal)
    .where(and(ne(animal.sv_id, 0), ...conditions))
    .orderBy(animal.visualId);

/** Active animals that a breeding can name. */
export const getMates = (parent: 'bull' | 'cow') =>
  choices(isThere, isActive, parent === 'bull' ? isBull : isFemale);

/** Whom an animal can have as its sire or dam, and the one that it has already. */
export const getPossibleParents = (
  parent: keyof typeof parents,
  { id, chosen }: { id: string; chosen: number },
) => choices(ne(animal.id, id), or(and(parents[parent], isThere), eq(animal.sv_id, chosen)));

/** Whether another animal bears this tag; a deleted one keeps its own. */
export const isEarTagTaken = async (tag: string, { id }: { id: string }) =>
  (await database.read.$count(
    animal,
    and(eq(sql`lower(${animal.visualId})`, tag.toLowerCase()), ne(animal.id, id)),
  )) > 0;
