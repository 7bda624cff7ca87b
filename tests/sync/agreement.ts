import { getTableColumns, getTableName } from 'drizzle-orm';
import type { SQLiteTable } from 'drizzle-orm/sqlite-core';
import type { Backend } from '../../backend/server';
import { tables } from '../../src/database/schema';
import { freshPhone, type Phone } from '../phone';
import type { Told } from './deeds';

/** The name that a test has given each record, for each kind of thing. */
export async function namesOn(phone: Phone): Promise<Record<Told['kind'], (string | null)[]>> {
  const activities = await Promise.all(phone.kinds.map(({ manager }) => manager.all()));
  const [animals, finances, values, tasks] = await Promise.all([
    phone.AnimalManager.all(),
    phone.FinanceManager.all(),
    phone.ListValueManager.all(),
    phone.getTasks(),
  ]);
  return {
    activity: activities.flat().map(({ notes }) => notes),
    animal: animals.map(({ visualId }) => visualId),
    finance: finances.map(({ notes }) => notes),
    listValue: values.map(({ name }) => name),
    task: tasks.map(({ name }) => name),
  };
}

/**
 * What each phone says in its own words, when it came to know a record, and a count that is as old as
 * its worker's last change.
 */
const OWN =
  /^id$|LocalId$|^activityBatch$|^activityFormData$|^created_at$|^updated_at$|^animalCount$|^calendar_id$/;

const synced = [...tables.values()].filter(
  (table) =>
    'sv_id' in getTableColumns(table) ||
    ['userPreferences', 'calendarEntity'].includes(getTableName(table)),
);

function shown(phone: Phone, table: SQLiteTable) {
  const columns = Object.values(getTableColumns(table)).map(({ name }) => name);
  const alike = columns.filter((name) => !OWN.test(name)).map((name) => `"${name}"`);
  return phone.database.records(
    `SELECT ${alike.join()} FROM "${getTableName(table)}"
     WHERE ${getTableName(table) === 'calendars' ? 'NOT isDeleted' : 'TRUE'}
     ORDER BY ${alike.join()}`,
  );
}

/** Where a column names a row of another table; an animal with a number has to be there. */
const references = [
  { column: 'animalLocalId', to: 'animal', unless: 'animalId = 0' },
  { column: 'financeVendorLocalId', to: 'enums' },
  { column: 'financeDetailLocalId', to: 'financeDetail' },
  { column: 'enum_id', to: 'enums' },
  { column: 'calendar_id', to: 'calendars' },
];

async function lost(phone: Phone) {
  const found = await Promise.all(
    [...tables.values()].flatMap((table) =>
      references
        .filter(({ column }) => column in getTableColumns(table))
        .map(({ column, to, unless = 'TRUE' }) =>
          phone.database.records(
            `SELECT '${getTableName(table)}' AS "table", '${column}' AS "column", ${column} AS named
             FROM "${getTableName(table)}"
             WHERE NOT (coalesce(${column}, '') = '' AND ${unless})
               AND coalesce(${column}, '') NOT IN (SELECT id FROM "${to}")`,
          ),
        ),
    ),
  );
  return found.flat();
}

/** Both ends know the same, once, and nothing is left to be sent. */
export async function expectAgreement(backend: Backend, phones: Phone[], told: Told[]) {
  const fresh = await freshPhone(backend);
  const known = await namesOn(fresh);
  const counted = told.map((it) => ({
    ...it,
    count: known[it.kind].filter((name) => it.names.includes(name ?? '')).length,
  }));
  expect(counted).toEqual(told);
  for (const phone of phones) {
    expect(await phone.unsent()).toEqual([]);
    expect(await lost(phone)).toEqual([]);
  }
  for (const table of synced) {
    const expected = await shown(fresh, table);
    for (const phone of phones) {
      expect([getTableName(table), await shown(phone, table)]).toEqual([
        getTableName(table),
        expected,
      ]);
    }
  }
  expect(backend.requests().flatMap(({ problems }) => problems)).toEqual([]);
}
