import { getTableColumns, getTableName } from 'drizzle-orm';
import type { SQLiteTable } from 'drizzle-orm/sqlite-core';
import type { Backend } from '../../backend/server';
import { tables } from '../../src/database/schema';
import { owner, type Phone, startSyncedPhone } from '../helpers/phone';
import { findLostEdits } from './editFieldsAndFindLostEdits';
import type { SavedRecord } from './randomActions';

/** Returns the names or notes of all records on a phone, by which the tests identify them. */
export async function readRecordNames(
  phone: Phone,
): Promise<Record<SavedRecord['kind'], (string | null)[]>> {
  const activities = await Promise.all(phone.kinds.map(({ manager }) => manager.all()));
  const [animals, finances, values, places, tasks] = await Promise.all([
    phone.AnimalManager.all(),
    phone.getFilter({}),
    phone.ListValueManager.all(),
    phone.database.records<{ name: string }>(
      'SELECT name FROM pasturess UNION ALL SELECT name FROM cattleGroups',
    ),
    phone.getTasks(),
  ]);
  return {
    activity: activities.flat().map(({ notes }) => notes),
    animal: animals.map(({ visualId }) => visualId),
    finance: finances.map(({ notes }) => notes),
    listValue: values.filter(({ isDelete }) => !isDelete).map(({ name }) => name),
    place: places.map(({ name }) => name),
    task: tasks.map(({ name }) => name),
  };
}

/** Returns the saved records with the number of times that each is on the phone. */
async function countRecords(phone: Phone, savedRecords: SavedRecord[]) {
  const recordNames = await readRecordNames(phone);
  return savedRecords.map((record) => ({
    ...record,
    count: recordNames[record.kind].filter((name) => record.names.includes(name ?? '')).length,
  }));
}

/** Columns that can differ between phones, such as local ids and timestamps. */
const DEVICE_COLUMNS = [
  /^id$|LocalId$|^calendar_id$|^activityBatch$|^activityType$|^activityFormData$|_at$/,
  // Phones can have an outdated `animalCount`, because they receive it only together with a changed
  // worker. The server's responses don't contain `priceUnitId`.
  /^animalCount$|^priceUnitId$/,
  // A notification contains the animals' data from the time when the phone received the
  // notification.
  /^animals$/,
  // The phone that recorded a sale may store only the customer's id. Phones that pull the sale also
  // store the customer's name.
  /^soldTo$/,
  // Only the phone on which the user has saved the form knows this.
  /^isReplacedByForm$/,
];
/**
 * Columns of activities with the names of other records, such as pastures. Phones don't update
 * these names when a record is renamed, so only the ids of the records are compared.
 */
const ACTIVITY_NAME_COLUMNS =
  /^pasture$|^group$|Name$|VisualId$|^activityPurpose$|^semenContainer$|^container$/;

const comparedTables = [...tables.values()].filter(
  (table) =>
    'sv_id' in getTableColumns(table) ||
    ['userPreferences', 'calendarEntity'].includes(getTableName(table)),
);

/**
 * Tables whose deleted rows are not compared between phones. If a row is deleted before the phone
 * has sent it, the phone never sends it.
 */
const tablesWithoutDeleted = new Set(['calendars', 'finance']);

/**
 * SQL for the server ids of the calves. The phone that recorded the calving stores these ids in
 * `sv_id`, all other phones store them in `id`.
 */
const CALVES = `(SELECT group_concat(coalesce(value ->> 'sv_id', value ->> 'id'))
  FROM json_each(iif(calves = '', '[]', calves)))`;

/**
 * SQL that rounds timestamps to seconds, as the server does. Only timestamps are larger than 1e11.
 */
const inSeconds = (name: string) =>
  `iif(typeof("${name}") <> 'text' AND "${name}" > 1e11, CAST("${name}" / 1000 AS INTEGER), "${name}")`;

/** SQL for the date of a timestamp, because some activities are sent without the time. */
const toDate = (name: string) => `date("${name}" / 1000, 'unixepoch', 'localtime')`;

interface RecordSource {
  records(sql: string): Promise<Record<string, unknown>[]>;
}

function readComparableRows({ records }: RecordSource, table: SQLiteTable) {
  const columns = Object.values(getTableColumns(table)).map(({ name }) => name);
  const isActivity = columns.includes('activityBatch');
  const ignoredColumns = isActivity ? [...DEVICE_COLUMNS, ACTIVITY_NAME_COLUMNS] : DEVICE_COLUMNS;
  const comparableValue = (name: string) => {
    if (name === 'calves') return CALVES;
    return isActivity && name.endsWith('Date') ? toDate(name) : inSeconds(name);
  };
  const comparedColumns = columns
    .filter((name) => !ignoredColumns.some((pattern) => pattern.test(name)))
    .map((name) => `${comparableValue(name)} AS "${name}"`);
  return records(
    `SELECT ${comparedColumns.join()} FROM "${getTableName(table)}"
     WHERE ${tablesWithoutDeleted.has(getTableName(table)) ? 'NOT isDeleted' : 'TRUE'}
     ORDER BY ${comparedColumns.map((_, at) => at + 1).join()}`,
  );
}

/**
 * Columns that contain the id of a row in another table. `unless` is an SQL condition for the rows
 * in which the column may be empty.
 */
const references = [
  { column: 'animalLocalId', to: 'animal', unless: 'animalId = 0' },
  { column: 'financeVendorLocalId', to: 'enums' },
  { column: 'financeDetailLocalId', to: 'financeDetail' },
  { column: 'enum_id', to: 'enums' },
  { column: 'calendar_id', to: 'calendars' },
];

async function findBrokenReferences({ records }: RecordSource) {
  const found = await Promise.all(
    [...tables.values()].flatMap((table) =>
      references
        .filter(({ column }) => column in getTableColumns(table))
        .map(({ column, to, unless = 'TRUE' }) =>
          records(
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

/** Expects the same records on two phones, and no references to missing rows. */
export async function expectSameRecordsOnBothPhones(one: RecordSource, other: RecordSource) {
  expect(await findBrokenReferences(one)).toEqual([]);
  for (const table of comparedTables) {
    const name = getTableName(table);
    expect([name, await readComparableRows(one, table)]).toEqual([
      name,
      await readComparableRows(other, table),
    ]);
  }
}

/** Expects that a phone has no unsent records and no duplicates after a successful sync. */
export async function expectNoUnsentOrDuplicates(phone: Phone, savedRecords: SavedRecord[]) {
  expect(await phone.findUnsentRecords()).toEqual([]);
  // Ignores records that may have been deleted on another phone since the sync.
  const existingRecords = savedRecords.filter(
    ({ kind, mayBeDeleted }) => kind !== 'task' && mayBeDeleted === undefined,
  );
  const recordCounts = await countRecords(phone, existingRecords);
  expect(recordCounts.filter(({ count }, at) => count > (existingRecords[at]?.count ?? 0))).toEqual(
    [],
  );
}

/**
 * Expects that every saved record is on the server exactly once, that all phones have the same
 * records, and that no phone has unsent records.
 */
export async function expectConsistent(
  backend: Backend,
  phones: Phone[],
  savedRecords: SavedRecord[],
  logins = phones.map(() => owner),
) {
  const newPhone = await startSyncedPhone(backend);
  expect(await findLostEdits(newPhone)).toEqual([]);
  const serverRecords = await countRecords(newPhone, savedRecords);
  // If the response to the deletion of a record was lost, the record may or may not exist.
  const expected = savedRecords.map((record, at) =>
    record.mayBeDeleted && serverRecords[at]?.count === record.count - 1
      ? { ...record, count: record.count - 1 }
      : record,
  );
  expect(serverRecords).toEqual(expected);
  for (const phone of phones) expect(await phone.findUnsentRecords()).toEqual([]);
  for (const [at, phone] of phones.entries()) {
    // Compares with a new phone of the same user, because each user has own notifications.
    const referencePhone = await startSyncedPhone(backend, logins[at]);
    await expectSameRecordsOnBothPhones(phone.database, referencePhone.database);
  }
  expect(backend.requests().flatMap(({ problems }) => problems)).toEqual([]);
}
