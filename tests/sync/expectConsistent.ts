import { getTableColumns, getTableName } from 'drizzle-orm';
import type { SQLiteTable } from 'drizzle-orm/sqlite-core';
import type { Backend } from '../../backend/server';
import { tables } from '../../src/database/schema';
import { owner, type Phone, startSyncedPhone } from '../helpers/phone';
import { findLostEdits } from './fieldEdits';
import type { SavedRecord } from './randomActions';

/** The name that a test has given each record, for each kind of thing. */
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
    listValue: values.map(({ name }) => name),
    place: places.map(({ name }) => name),
    task: tasks.map(({ name }) => name),
  };
}

/** How often a phone shows what somebody was told was saved. */
async function counted(phone: Phone, told: SavedRecord[]) {
  const known = await readRecordNames(phone);
  return told.map((it) => ({
    ...it,
    count: known[it.kind].filter((name) => it.names.includes(name ?? '')).length,
  }));
}

/** What each phone says in its own words, and when it came to know a record. */
const OWN = [
  /^id$|LocalId$|^calendar_id$|^activityBatch$|^activityType$|^activityFormData$|_at$/,
  // As old as the worker's last change; a currency does not travel.
  /^animalCount$|^priceUnitId$/,
  // A notification names its animals as they were when it came.
  /^animals$/,
  // Who recorded the sale knows the customer by number alone.
  /^soldTo$/,
];
/** Activities keep names as they were on the day; numbers tell what is meant. */
const OF_THE_DAY =
  /^pasture$|^group$|Name$|VisualId$|^activityPurpose$|^semenContainer$|^container$/;

const synced = [...tables.values()].filter(
  (table) =>
    'sv_id' in getTableColumns(table) ||
    ['userPreferences', 'calendarEntity'].includes(getTableName(table)),
);

/** Of these the back end need not hear when they were deleted before it knew them. */
const forgotten = new Set(['calendars', 'finance']);

/** A calf goes by its local id where it was born. */
const CALVES = `(SELECT group_concat(coalesce(value ->> 'sv_id', value ->> 'id'))
  FROM json_each(iif(calves = '', '[]', calves)))`;

/** Moments travel in whole seconds; nothing else is as large. */
const moment = (name: string) =>
  `iif(typeof("${name}") <> 'text' AND "${name}" > 1e11, CAST("${name}" / 1000 AS INTEGER), "${name}")`;

/** Of some activities only the day travels. */
const day = (name: string) => `date("${name}" / 1000, 'unixepoch', 'localtime')`;

interface RecordSource {
  records(sql: string): Promise<Record<string, unknown>[]>;
}

function shown({ records }: RecordSource, table: SQLiteTable) {
  const columns = Object.values(getTableColumns(table)).map(({ name }) => name);
  const isActivity = columns.includes('activityBatch');
  const own = isActivity ? [...OWN, OF_THE_DAY] : OWN;
  const told = (name: string) => {
    if (name === 'calves') return CALVES;
    return isActivity && name.endsWith('Date') ? day(name) : moment(name);
  };
  const alike = columns
    .filter((name) => !own.some((pattern) => pattern.test(name)))
    .map((name) => `${told(name)} AS "${name}"`);
  return records(
    `SELECT ${alike.join()} FROM "${getTableName(table)}"
     WHERE ${forgotten.has(getTableName(table)) ? 'NOT isDeleted' : 'TRUE'}
     ORDER BY ${alike.map((_, at) => at + 1).join()}`,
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

async function lost({ records }: RecordSource) {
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

/** Two phones remember the same of the ranch, and what belongs together is found. */
export async function expectSameRecords(one: RecordSource, other: RecordSource) {
  expect(await lost(one)).toEqual([]);
  for (const table of synced) {
    const name = getTableName(table);
    expect([name, await shown(one, table)]).toEqual([name, await shown(other, table)]);
  }
}

/** A phone that has read "synced" has nothing left to send, and shows nothing twice. */
export async function expectSynced(phone: Phone, told: SavedRecord[]) {
  expect(await phone.findUnsentRecords()).toEqual([]);
  // It need not have heard yet of what others have deleted.
  const lasting = told.filter(
    ({ kind, mayBeDeleted: inDoubt }) => kind !== 'task' && inDoubt === undefined,
  );
  const shown = await counted(phone, lasting);
  expect(shown.filter(({ count }, at) => count > (lasting[at]?.count ?? 0))).toEqual([]);
}

/** Both ends know the same, once, and nothing is left to be sent. */
export async function expectConsistent(
  backend: Backend,
  phones: Phone[],
  told: SavedRecord[],
  people = phones.map(() => owner),
) {
  const fresh = await startSyncedPhone(backend);
  expect(await findLostEdits(fresh)).toEqual([]);
  const there = await counted(fresh, told);
  // One that somebody wanted to delete may be gone.
  const expected = told.map((it, at) =>
    it.mayBeDeleted && there[at]?.count === it.count - 1 ? { ...it, count: it.count - 1 } : it,
  );
  expect(there).toEqual(expected);
  for (const phone of phones) expect(await phone.findUnsentRecords()).toEqual([]);
  for (const [at, phone] of phones.entries()) {
    // What somebody has read is new to others.
    const own = await startSyncedPhone(backend, people[at]);
    await expectSameRecords(phone.database, own.database);
  }
  expect(backend.requests().flatMap(({ problems }) => problems)).toEqual([]);
}
