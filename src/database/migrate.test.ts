import { hardware, newHardware } from '../../tests/helpers/simulatedPhoneHardware';
import { setTimeZone } from '../../tests/helpers/timeZones';
import { createTableManager } from './createTableManager';
import { database } from './database';
import { watermarks } from './pullWatermarks';
import { SCHEMA_VERSION } from './schema';
import { groupMovementActivity, newTreatment } from './tables/activityTables';
import { animal, cattleGroups, workers } from './tables/animalsAndRanch';
import { enums } from './tables/listsAndForms';
import { calendars } from './tables/tasks';

const file = () => hardware.database('my_database');
const schema = () =>
  file().prepare('SELECT type, name, sql FROM sqlite_master ORDER BY type, name').all();

/**
 * Creates a database as an older app version has left it. Its tables lack some columns and have
 * others that were removed since.
 */
function createOlder(version: number, text = '') {
  file().exec(`
    CREATE TABLE "animal" ("id" primary key, "_status", "visualId", "serialNumber" text, "colorId", "pasture_id");
    CREATE INDEX "animal_pasture_id" ON "animal" ("pasture_id");
    INSERT INTO "animal" VALUES ('a9', 'synced', 'A-104', '12', NULL, ''), ('a1', 'synced', 'A-105', NULL, 7, '');
    CREATE TABLE "metaData" ("id" primary key, "table_name", "last_modifed", "lastRecord");
    CREATE TABLE "workers" ("id" primary key, "fullName", "sv_id");
    INSERT INTO "workers" VALUES ('w', 'Ann', 4);
    CREATE TABLE "cattlegroups" ("id" primary key, "name", "sv_id");
    INSERT INTO "cattlegroups" VALUES ('g', 'Heifers', 3);
    CREATE TABLE "keepsake" ("note");
    INSERT INTO "keepsake" VALUES ('untouched');
    ${text};
    PRAGMA user_version = ${version};`);
}

beforeEach(() => hardware.replace(newHardware()));

test('databases of all older versions are upgraded to the current schema and keep their rows', async () => {
  const onNewMigrated = jest.fn();
  await database.open({ onMigrated: onNewMigrated });
  expect(onNewMigrated).not.toHaveBeenCalled();
  const fresh = schema();

  for (let version = 1; version < SCHEMA_VERSION; version++) {
    hardware.replace(newHardware());
    createOlder(version);
    const onMigrated = jest.fn();
    await database.open({ onMigrated });
    await database.open({ onMigrated });
    expect(onMigrated).toHaveBeenCalledTimes(1);
    expect(schema().filter(({ name }) => name !== 'keepsake')).toEqual(fresh);
    expect(await database.records('SELECT * FROM keepsake')).toEqual([{ note: 'untouched' }]);
    expect(await createTableManager(animal).all()).toMatchObject([
      { id: 'a9', visualId: 'A-104', serialNumber: 12, colorId: 0, multiGroupIds: [], name: null },
      { id: 'a1', visualId: 'A-105', serialNumber: 0, colorId: 7 },
    ]);
    expect(await createTableManager(workers).all()).toMatchObject([
      { fullName: 'Ann', isDeleted: false },
    ]);
    // The upgrade to version 4 of the database deletes all groups, because their columns have
    // changed.
    expect(await createTableManager(cattleGroups).all()).toHaveLength(version < 4 ? 0 : 1);
  }
});

test('unsent treatments are converted to values of the treatment form', async () => {
  createOlder(
    13,
    `CREATE TABLE "newTreatment" ("id" primary key, "animalLocalId", "activityBatch", "activityTypeId",
       "sv_id", "movementDate", "treatmentName", "dosage", "activityMedicationId", "activityDiagnosisId",
       "activityLocationId", "cost", "financeAgentId", "financeAgentLocalId", "notes");
     INSERT INTO "newTreatment" VALUES
       ('t1', 'a9', 'b1', 2, 0, 86400000, 'Worms', '', '31', 'rMange', 0, 90, 0, 'rVet', 'again in May'),
       ('t2', 'a1', 'b1', 2, 0, 86400000, 'Worms', '', '31', 'rMange', 0, 90, 0, 'rVet', 'again in May'),
       ('t3', 'a1', 'b0', 2, 55, 0, 'Sent long ago', '', '', '', 0, 0, 0, '', '')`,
  );
  await database.open();
  const rows = await createTableManager(newTreatment).all();
  expect(rows.map(({ id }) => id)).toEqual(['t1', 't2']);
  expect(rows[1]).toMatchObject({
    animalLocalId: 'a1',
    activityBatch: 'b1',
    formDataKey: 'TreatmentActivityForm',
    activityFormData: [
      { dataKey: 'ActivityDate', dataValue: '1970-01-02T00:00:00.000Z' },
      { dataKey: 'ActivityMedicationId', dataValue: 31 },
      { dataKey: 'ActivityDiagnosisId', dataValue: 'rMange' },
      { dataKey: 'Cost', dataValue: 45 },
      { dataKey: 'FinanceAgentId', dataValue: 'rVet' },
      { dataKey: 'Notes', dataValue: 'Worms\nagain in May' },
    ],
  });
});

test('unsent group movements are copied to the new table only once', async () => {
  const columns = '("id" primary key, "activityBatch", "animalLocalId", "sv_id", "group")';
  createOlder(
    9,
    `CREATE TABLE "groupMovement" ${columns};
     CREATE TABLE "groupMovementActivity" ${columns};
     INSERT INTO "groupMovement" VALUES
       ('1', 'b1', 'a9', 0, 'Bulls'), ('2', 'b2', 'a9', 0, 'Cows'), ('3', 'b3', 'a9', 8, 'Sent');
     INSERT INTO "groupMovementActivity" VALUES ('4', 'b1', 'a9', 71, 'Bulls')`,
  );
  await database.open();
  const rows = await createTableManager(groupMovementActivity).all();
  expect(rows.map(({ group, sv_id }) => [group, sv_id])).toEqual([
    ['Bulls', 71],
    ['Cows', 0],
  ]);
});

test('unsent list values are moved from their old tables to `enums`', async () => {
  const medication = `CREATE TABLE "medication" ("id" primary key, "name", "sv_id");
    INSERT INTO "medication" VALUES ('mine', 'Honey', NULL), ('theirs', 'Penicillin', 31)`;
  createOlder(5, medication);
  await database.open();
  expect(await createTableManager(enums).all()).toMatchObject([
    { id: 'mine', entityType: 'ActivityMedication', name: 'Honey', sv_id: 0, isEditable: 1 },
  ]);
});

test('rows without an id get one', async () => {
  createOlder(
    5,
    `INSERT INTO "animal" ("visualId") VALUES ('A-106'), ('A-107');
     CREATE TABLE "medication" ("id" primary key, "name", "sv_id");
     INSERT INTO "medication" VALUES (NULL, 'Honey', 0), (NULL, 'Thyme', 0)`,
  );
  await database.open();
  const ids = (await createTableManager(animal).all()).map(({ id }) => id);
  expect(ids).toEqual(['a9', 'a1', expect.stringMatching(/^r/), expect.stringMatching(/^r/)]);
  expect(await createTableManager(enums).all()).toMatchObject([
    { name: 'Honey' },
    { name: 'Thyme' },
  ]);
});

test('an upgrade resets only the watermarks of tables that must be pulled again', async () => {
  createOlder(
    13,
    `INSERT INTO "metaData" VALUES
       ('1', 'activity', 99, 'then'), ('2', 'workers', 99, 'then'), ('3', 'animal', 99, 'then')`,
  );
  await database.open();
  const reset = { text: '1970-01-01T00:00:00Z', time: 0 };
  expect(await watermarks.get('activity')).toEqual(reset);
  expect(await watermarks.get('animal')).toEqual(reset);
  expect(await watermarks.get('workers')).toEqual({ text: 'then', time: 99 });
  expect(await watermarks.get('pasturess')).toBeUndefined();
});

test('a failed upgrade is rolled back, and the database stays closed until an upgrade succeeds', async () => {
  // In this test, the upgrade of the database fails because a view has the same name as a table.
  createOlder(5, 'CREATE VIEW "dashboardMilkProductionWidget" AS SELECT 1');
  const before = schema();
  await expect(database.open()).rejects.toThrow('dashboardMilkProductionWidget');
  expect(schema()).toEqual(before);
  expect(file().prepare('PRAGMA user_version').get()).toEqual({ user_version: 5 });
  await expect(createTableManager(animal).all()).rejects.toThrow();
  await expect(database.write(async () => 'saved')).rejects.toThrow();

  file().exec('DROP VIEW "dashboardMilkProductionWidget"');
  await database.open();
  expect(await createTableManager(animal).all()).toHaveLength(2);
});

test('opening the database changes only what differs from its declaration', async () => {
  const version = () => file().prepare('PRAGMA schema_version').get()?.schema_version;
  await database.open();
  const [fresh, untouched] = [schema(), version()];
  await database.open();
  expect(version()).toBe(untouched);
  file().exec('DROP INDEX animal_listed; CREATE INDEX animal_listed ON animal (visualId)');
  await database.open();
  expect(schema()).toEqual(fresh);
});

test('a database of a newer version is not opened', async () => {
  createOlder(SCHEMA_VERSION + 1);
  const before = schema();
  await expect(database.open()).rejects.toThrow('newer');
  expect(schema()).toEqual(before);
});

test('wrong task times of older versions are corrected once', async () => {
  const due = ['2026-01-15T05:30:00.000Z', '2026-07-15T05:30:00.000Z'].map(Date.parse);
  setTimeZone('America/New_York');
  // Older app versions parsed UTC times as local time. On this phone in New York, the stored times
  // of tasks are therefore wrong by New York's UTC offset.
  const stored = ['2026-01-15T05:30', '2026-07-15T05:30'].map((time) => new Date(time).getTime());
  createOlder(
    14,
    `CREATE TABLE "calendars" ("id" primary key, "sv_id", "name", "dueDate" integer, "remindMeDate" integer);
     INSERT INTO "calendars" VALUES ${stored.map((time, at) => `('t${at}', 0, '', ${time}, ${time})`)}`,
  );
  await database.open();
  await database.open();
  const tasks = await createTableManager(calendars).all();
  expect(tasks.map(({ dueDate, remindMeDate }) => [dueDate, remindMeDate])).toEqual(
    due.map((time) => [time, time]),
  );
  setTimeZone();
});
