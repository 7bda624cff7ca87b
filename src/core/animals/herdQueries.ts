import {
  and,
  count,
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
import { animalTypeIds, genderIds } from '@/constants/animals';
import type { ListKind } from '@/constants/choiceLists';
import { database } from '@/database/database';
import { animal } from '@/database/tables/animalsAndRanch';
import { enums } from '@/database/tables/listsAndForms';
import type { AnimalFilters, ServerOrLocalId } from '@/store/defaultListFilters';
import type { Animal, AnimalListItem, HerdCount } from '@/store/recordTypes';
import { getUnixTimestamps } from '@/utils/filterDays';
import { stringIsEmpty } from '@/utils/texts';
import { PastureManager } from '../pastures/tableManager';
import { getServerIdSql } from '../shared/serverIds';
import { getHerdListActivityColumns } from './herdListActivityColumns';
import { extendAnimalsWithLatestActivities } from './joinAnimalsWithLatestActivities';
import { AnimalManager } from './tableManager';

/**
 * Counts the animals that have the same type, sex, status and breeding status, for each combination
 * of these values. Ignores deleted animals.
 */
export const getHerdCounts = (): Promise<HerdCount[]> =>
  database.read
    .select({
      animalTypeId: animal.animalTypeId,
      animalGenderId: animal.animalGenderId,
      animalStatusId: animal.animalStatusId,
      breedStatusId: animal.breedStatusId,
      count: count(),
    })
    .from(animal)
    .where(eq(animal.isDeleted, false))
    .groupBy(
      animal.animalTypeId,
      animal.animalGenderId,
      animal.animalStatusId,
      animal.breedStatusId,
    );

/** The number of animals on one page of the animal list. */
export const HERD_PAGE = 30;

/**
 * Returns SQL for the server id of the value that the user has chosen in a filter. If the value is
 * new, such as a breed that was just added, `id` can be its local id.
 */
const filterIdSql = (id: ServerOrLocalId) => getServerIdSql(enums, id);

const oneOf = (column: SQLiteColumn) => (ids: ServerOrLocalId | ServerOrLocalId[]) =>
  inArray(column, [ids].flat().map(filterIdSql));

/**
 * Returns an SQL condition for columns with the id of a list value, such as a breed. If a value was
 * deleted and added again, it has two ids, so all ids with the same name match.
 */
const oneOfListValues = (column: SQLiteColumn, kind: ListKind) => (ids: ServerOrLocalId[]) => {
  const chosen = ids.map(filterIdSql);
  const sameValues = sql`SELECT same.sv_id FROM ${enums} AS chosen
    JOIN ${enums} AS same USING (entityType, name)
    WHERE chosen.entityType = ${kind} AND chosen.sv_id IN ${chosen} AND same.sv_id <> 0`;
  return or(inArray(column, chosen), sql`${column} IN (${sameValues})`);
};

/**
 * Returns an SQL condition for columns that contain the searched text. Ignores case and surrounding
 * spaces, because keyboards add a space after a completed word.
 */
const contains = (column: SQLiteColumn) => (text: string) =>
  sql`instr(lower(${column}), lower(${text.trim()}))`;

const onDays = (column: SQLiteColumn) => (days: string[]) => {
  const [from, to] = getUnixTimestamps(days as [string, string]);
  return and(gte(column, from), lt(column, to));
};

/**
 * Returns an SQL condition for columns that contain a list of ids as text, such as [3,12]. At least
 * one of the searched ids must be in the list.
 */
const containsOneOf = (column: SQLiteColumn) => (ids: ServerOrLocalId[]) =>
  or(
    ...ids.map(
      (id) =>
        sql`instr(',' || trim(${column}, '[]') || ',', ',' || CAST(${filterIdSql(id)} AS INTEGER) || ',')`,
    ),
  );

const isWeaned = or(isNotNull(animal.weaningDate), ne(animal.weaningWeight, 0)) as SQL;

/** Matches castrated bulls. They count as steers, although their animal type is still bull. */
const isCastratedBull = and(
  eq(animal.animalTypeId, animalTypeIds.Bull),
  eq(animal.animalGenderId, genderIds.Steer),
) as SQL;

/** The SQL condition of each filter in the animal list. */
const conditions: {
  [Name in keyof AnimalFilters]?: (value: NonNullable<AnimalFilters[Name]>) => SQL | undefined;
} = {
  /** Searches in ear tags and in electronic ids, which users can scan with a reader. */
  VISUAL_ID: (text) => or(contains(animal.visualId)(text), contains(animal.eid)(text)),
  EAR_TAG_COLOR_ID: oneOf(animal.colorId),
  STATUS: oneOf(animal.animalStatusId),
  TYPE: (ids) =>
    or(
      and(oneOf(animal.animalTypeId)(ids), not(isCastratedBull)),
      [ids].flat().includes(animalTypeIds.Steer) ? isCastratedBull : undefined,
    ),
  /** Compares the sex only of calves, because the other animal types already imply the sex. */
  SEX: (ids) => or(ne(animal.animalTypeId, animalTypeIds.Calf), oneOf(animal.animalGenderId)(ids)),
  BREED: oneOfListValues(animal.breedId, 'Breed'),
  BREEDING_STATUS: oneOf(animal.breedStatusId),
  CONCEPTION_TYPE: oneOf(animal.animalConceptionTypeId),
  PASTURE: oneOf(animal.pastureId),
  CATTLE_GROUPS: containsOneOf(animal.multiGroupIds),
  OWNERSHIP: oneOf(animal.animalOwnershipTypeId),
  OWNERS_NAME: contains(animal.ownersName),
  FINANCE_AGENT_ID: oneOfListValues(animal.financeVendorId, 'FinanceVendor'),
  BIRTH_DATE: onDays(animal.birthDate),
  WAENING_DATE: onDays(animal.weaningDate),
  WEANING_STATUS: (status) => (status === 1 ? isWeaned : not(isWeaned)),
  YEARLING_DATE: onDays(animal.yearlingDate),
  DEATH_DATE: onDays(animal.deathCauseDate),
  DEATH_CAUSE: containsOneOf(animal.deathCauseIds),
  CREATED_AT: onDays(animal.created_at),
  /** The filter for deleted animals: 1 hides them, 2 shows only them, 3 shows all animals. */
  DELETED_ANIMAL: (choice) => (choice === 3 ? sql`true` : eq(animal.isDeleted, choice === 2)),
};

function toCondition(filters: Partial<AnimalFilters>): SQL {
  const activeFilters = { ...filters, DELETED_ANIMAL: filters.DELETED_ANIMAL || 1 };
  const active = Object.entries(conditions).map(([name, condition]) => {
    const value = activeFilters[name as keyof AnimalFilters];
    return stringIsEmpty(value) ? undefined : condition(value as never);
  });
  return and(...active) as SQL;
}

/**
 * Returns one page of the animal list, most recently changed animals first. Animals in
 * `filters.SELECTED_ANIMALS` are always included. They come first, unless the user searches for a
 * text.
 */
export async function getHerdPage(
  filters: Partial<AnimalFilters>,
  page = 1,
): Promise<AnimalListItem[]> {
  const selected = (filters.SELECTED_ANIMALS ?? []).filter((id) => id !== 0);
  const matches = toCondition(filters);
  const isSelected = inArray(animal.sv_id, selected);
  const listed = selected.length ? or(matches, isSelected) : matches;
  const text = filters.VISUAL_ID;
  // Animals whose ear tag contains the searched text come first, because a few digits are found in
  // many electronic ids.
  const earTagFirst = text ? sql`${contains(animal.visualId)(text)} = 0,` : sql``;
  const order = selected.length
    ? sql`${text ? matches : isSelected} DESC, rowid`
    : sql`${earTagFirst} ${animal.updated_at} DESC, ${animal.visualId}`;
  const [totalCount, animals] = await Promise.all([
    database.read.$count(animal, listed),
    AnimalManager.find(
      sql`WHERE ${listed} ORDER BY ${order} LIMIT ${HERD_PAGE} OFFSET ${(page - 1) * HERD_PAGE}`,
    ),
  ]);
  const [pastures, rows] = await Promise.all([
    PastureManager.byServerIds(animals.map(({ pastureId }) => pastureId)),
    extendAnimalsWithLatestActivities<Partial<AnimalListItem>>(
      animals,
      getHerdListActivityColumns(filters.ACTIVITY_TABLE_NAME),
    ),
  ]);
  return rows.map((row) => ({
    ...row,
    totalCount,
    pastureObj: pastures.find(({ sv_id }) => sv_id === row.pastureId),
  }));
}

export const countAllAnimals = () => database.read.$count(animal, eq(animal.isDeleted, false));

/**
 * The number of animals that one query reads. Between two queries, the app can respond to the user.
 */
const ROWS_PER_QUERY = 500;

/** Returns all animals that match the filters, so that the user can select them all at once. */
export async function getAnimalsMatchingFilters(
  filters: Partial<AnimalFilters>,
): Promise<Animal[]> {
  const found = await database.read
    .select({ id: animal.id })
    .from(animal)
    .where(toCondition(filters))
    .orderBy(desc(animal.updated_at));
  const animals: Animal[] = [];
  for (let from = 0; from < found.length; from += ROWS_PER_QUERY) {
    const ids = JSON.stringify(found.slice(from, from + ROWS_PER_QUERY).map(({ id }) => id));
    const rest = sql`WHERE id IN (SELECT value FROM json_each(${ids})) ORDER BY updated_at DESC`;
    for (const row of await AnimalManager.find(rest)) animals.push(row);
  }
  return animals;
}
