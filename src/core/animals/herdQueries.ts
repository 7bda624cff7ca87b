import {
  and,
  desc,
  eq,
  gte,
  inArray,
  isNotNull,
  lt,
  ne,
  not,
  or,
  type SQL,
  sql,
} from 'drizzle-orm';
import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import { animalTypeIds, genderIds } from '@/constants/serverIds';
import { database } from '@/database/database';
import { enums } from '@/database/tables/lists';
import { animal } from '@/database/tables/ranch';
import type { AnimalFilters, ServerOrLocalId } from '@/store/filters';
import type { Animal, ListedAnimal } from '@/store/rows';
import { getUnixTimestamps } from '@/utils/dates';
import { stringIsEmpty } from '@/utils/texts';
import { PastureManager } from '../pastures/tableManager';
import { serverIdSql } from '../shared/serverIds';
import { getHerdListDetails } from './herdListDetails';
import { withLatestActivities } from './latestActivities';
import { AnimalManager } from './tableManager';

const HERD_PAGE = 30;

/** Only values of lists can be chosen before they have a number. */
const number = (id: ServerOrLocalId) => serverIdSql(enums, id);

const oneOf = (column: SQLiteColumn) => (ids: ServerOrLocalId | ServerOrLocalId[]) =>
  inArray(column, [ids].flat().map(number));

/** Keyboards put a blank behind a word that they have completed. */
const contains = (column: SQLiteColumn) => (text: string) =>
  sql`instr(lower(${column}), lower(${text.trim()}))`;

const onDays = (column: SQLiteColumn) => (days: string[]) => {
  const [from, to] = getUnixTimestamps(days as [string, string]);
  return and(gte(column, from), lt(column, to));
};

/** A list column holds a text such as [3,12]. */
const listsOneOf = (column: SQLiteColumn) => (ids: ServerOrLocalId[]) =>
  or(
    ...ids.map(
      (id) =>
        sql`instr(',' || trim(${column}, '[]') || ',', ',' || CAST(${number(id)} AS INTEGER) || ',')`,
    ),
  );

const weaned = or(isNotNull(animal.weaningDate), ne(animal.weaningWeight, 0)) as SQL;

/** A castrated bull counts as a steer, though his type still says "Bull". */
const castratedBull = and(
  eq(animal.animalTypeId, animalTypeIds.Bull),
  eq(animal.animalGenderId, genderIds.Steer),
) as SQL;

/** What an animal has to meet for each filter that is set. */
const conditions: {
  [Name in keyof AnimalFilters]?: (value: NonNullable<AnimalFilters[Name]>) => SQL | undefined;
} = {
  /** A reader types the electronic id, people type the tag. */
  VISUAL_ID: (text) => or(contains(animal.visualId)(text), contains(animal.eid)(text)),
  EAR_TAG_COLOR_ID: oneOf(animal.colorId),
  STATUS: oneOf(animal.animalStatusId),
  TYPE: (ids) =>
    or(
      and(oneOf(animal.animalTypeId)(ids), not(castratedBull)),
      [ids].flat().includes(animalTypeIds.Steer) ? castratedBull : undefined,
    ),
  /** Only young animals are told apart by their sex. */
  SEX: (ids) => or(ne(animal.animalTypeId, animalTypeIds.Calf), oneOf(animal.animalGenderId)(ids)),
  BREED: oneOf(animal.breedId),
  BREEDING_STATUS: oneOf(animal.breedStatusId),
  CONCEPTION_TYPE: oneOf(animal.animalConceptionTypeId),
  PASTURE: oneOf(animal.pastureId),
  CATTLE_GROUPS: listsOneOf(animal.multiGroupIds),
  OWNERSHIP: oneOf(animal.animalOwnershipTypeId),
  OWNERS_NAME: contains(animal.ownersName),
  FINANCE_AGENT_ID: oneOf(animal.financeVendorId),
  BIRTH_DATE: onDays(animal.birthDate),
  WAENING_DATE: onDays(animal.weaningDate),
  WEANING_STATUS: (status) => (status === 1 ? weaned : not(weaned)),
  YEARLING_DATE: onDays(animal.yearlingDate),
  DEATH_DATE: onDays(animal.deathCauseDate),
  DEATH_CAUSE: listsOneOf(animal.deathCauseIds),
  CREATED_AT: onDays(animal.created_at),
  /** 1 hides deleted animals, 2 shows no others, 3 shows all. */
  DELETED_ANIMAL: (choice) => (choice === 3 ? sql`true` : eq(animal.isDeleted, choice === 2)),
};

function chosen(filters: Partial<AnimalFilters>): SQL {
  const set = { ...filters, DELETED_ANIMAL: filters.DELETED_ANIMAL || 1 };
  const met = Object.entries(conditions).map(([name, condition]) => {
    const value = set[name as keyof AnimalFilters];
    return stringIsEmpty(value) ? undefined : condition(value as never);
  });
  return and(...met) as SQL;
}

/**
 * One page of the herd, most recently changed first. `filters.SELECTED_ANIMALS` are in the list
 * whatever the other filters say; they begin it, unless somebody searches for another.
 */
export async function getHerdPage(
  filters: Partial<AnimalFilters>,
  page = 1,
): Promise<ListedAnimal[]> {
  const selected = (filters.SELECTED_ANIMALS ?? []).filter((id) => id !== 0);
  const found = chosen(filters);
  const isSelected = inArray(animal.sv_id, selected);
  const listed = selected.length ? or(found, isSelected) : found;
  const text = filters.VISUAL_ID;
  // The electronic id has so many digits that a few of them are found in half the herd.
  const byTag = text ? sql`${contains(animal.visualId)(text)} = 0,` : sql``;
  const order = selected.length
    ? sql`${text ? found : isSelected} DESC, rowid`
    : sql`${byTag} ${animal.updated_at} DESC, ${animal.visualId}`;
  const [totalCount, animals] = await Promise.all([
    database.read.$count(animal, listed),
    AnimalManager.find(
      sql`WHERE ${listed} ORDER BY ${order} LIMIT ${HERD_PAGE} OFFSET ${(page - 1) * HERD_PAGE}`,
    ),
  ]);
  const [places, rows] = await Promise.all([
    PastureManager.byServerIds(animals.map(({ pastureId }) => pastureId)),
    withLatestActivities<Partial<ListedAnimal>>(
      animals,
      getHerdListDetails(filters.ACTIVITY_TABLE_NAME),
    ),
  ]);
  return rows.map((row) => ({
    ...row,
    totalCount,
    pastureObj: places.find(({ sv_id }) => sv_id === row.pastureId),
  }));
}

export const countAnimals = () => database.read.$count(animal, eq(animal.isDeleted, false));

/** Whoever presses a button meanwhile is answered between two of these. */
const READ_AT_ONCE = 500;

/** Everybody who meets the filters, to choose them all at once. */
export async function getAnimalsMatching(filters: Partial<AnimalFilters>): Promise<Animal[]> {
  const found = await database.read
    .select({ id: animal.id })
    .from(animal)
    .where(chosen(filters))
    .orderBy(desc(animal.updated_at));
  const animals: Animal[] = [];
  for (let from = 0; from < found.length; from += READ_AT_ONCE) {
    const ids = JSON.stringify(found.slice(from, from + READ_AT_ONCE).map(({ id }) => id));
    const some = sql`WHERE id IN (SELECT value FROM json_each(${ids})) ORDER BY updated_at DESC`;
    for (const row of await AnimalManager.find(some)) animals.push(row);
  }
  return animals;
}
