import { type Backend, startBackend } from '../../backend/server';
import { metaData } from '../../src/database/tables/lastPullTimes';
import { signIn, startPhone, startSyncedPhone, sync } from '../helpers/phone';
import { hardware, newHardware } from '../helpers/simulatedPhoneHardware';

let backend: Backend;
afterEach(() => backend.close());

const DATE = Date.parse('2026-03-05T10:00:00.000Z');
const DATE_COLUMNS = `"activityDate", "activityCreatedOn", "movementDate"`;
const DATE_VALUES = `${DATE}, ${DATE}, ${DATE}`;

/**
 * SQL that creates a table with an unsent list value. Before version 6 of the database, each list
 * had its own table.
 */
const unsentListValue = {
  diagnosis: `CREATE TABLE "diagnosis" ("id" primary key, "name", "description", "sv_id");
    INSERT INTO "diagnosis" VALUES ('mine', 'Mange', '', 0)`,
  enums: `CREATE TABLE "enums" ("id" primary key, "entityType", "name", "sv_id");
    INSERT INTO "enums" VALUES ('mine', 'ActivityDiagnosis', 'Mange', 0)`,
};

test.each([
  [1, unsentListValue.diagnosis],
  [5, unsentListValue.diagnosis],
  [9, unsentListValue.enums],
  [13, unsentListValue.enums],
])(
  'unsent records in a database of version %i reach the server and other phones',
  async (version, value) => {
    backend = await startBackend({ ranch: { animals: 2, activities: 0 } });
    const old = newHardware();
    hardware.replace(old);
    const common = `"id" primary key, "sv_id", "animalId", "animalLocalId", "activityBatch", "activityTypeId", ${DATE_COLUMNS}`;
    hardware.database('my_database').exec(`
    CREATE TABLE "animal" ("id" primary key, "visualId", "sv_id");
    INSERT INTO "animal" VALUES ('a1', 'K001', 1), ('a2', 'K002', 2);
    ${value};
    CREATE TABLE "newTreatment" (${common}, "treatmentName", "dosage", "activityMedicationId",
      "activityDiagnosisId", "activityLocationId", "activityLocation", "activityContactId",
      "activityContact", "notes");
    INSERT INTO "newTreatment" VALUES
      ('t1', 0, 1, 'a1', 'b1', 2, ${DATE_VALUES}, 'Worms', '5 ml', '1', 'mine', 2, 'Neck', 1, 'Ann', 'again in May'),
      ('t2', 0, 2, 'a2', 'b1', 2, ${DATE_VALUES}, 'Worms', '5 ml', '1', 'mine', 2, 'Neck', 1, 'Ann', 'again in May');
    CREATE TABLE "breedingMovement" (${common}, "breedingMethodId");
    INSERT INTO "breedingMovement" VALUES ('m1', 0, 1, 'a1', 'b2', 10, ${DATE_VALUES}, 1);
    CREATE TABLE "saleManagementActivity" (${common}, "salePrice");
    INSERT INTO "saleManagementActivity" VALUES ('s1', 0, 2, 'a2', 'b3', 4, ${DATE_VALUES}, '820.5');
    CREATE TABLE "groupMovement" (${common}, "groupId");
    INSERT INTO "groupMovement" VALUES ('g1', 0, 1, 'a1', 'b4', 21, ${DATE_VALUES}, 1);
    CREATE TABLE "TPastureMaintenance" ("id" primary key, "sv_id", "pastureId", "activityBatch",
      "activityTypeId", "activityType", "activityDate", "activityCreatedOn", "activityContactId",
      "maintenanceTypeId", "maintenanceCost");
    INSERT INTO "TPastureMaintenance" VALUES ('p1', 0, 1, 'b5', 19, 'Mowing', ${DATE}, ${DATE}, 1, 1, 40);
    CREATE TABLE "finance" ("id" primary key, "sv_id", "amount", "financeTypeId", "financeDetailId",
      "recordDate", "paymentDate", "notes");
    INSERT INTO "finance" VALUES ('f1', 0, 12.5, 2, 7, ${DATE}, ${DATE}, 'hay'),
      (NULL, 0, 12.5, 2, 7, ${DATE}, ${DATE}, 'hay');
    PRAGMA user_version = ${version};`);

    const phone = await startPhone(backend.apiUrl, old);
    await signIn(phone);
    backend.faults([{ path: '/finance/add-edit', times: 2, drop: 'answer' }]);
    await sync(phone);
    await sync(phone);
    const other = await startSyncedPhone(backend);

    const { treatment, sale, breeding, groupMovement, pastureMaintenance } =
      other.syncedActivityKindsByName;
    const notes = 'Worms, Neck, Ann\nagain in May';
    const [mange] = await other
      .getEnumData('ActivityDiagnosis')
      .then((all) => all.filter(({ name }) => name === 'Mange'));
    expect(await treatment.manager.all()).toMatchObject(
      [2, 1].map((animalId) => ({
        animalId,
        movementDate: DATE,
        notes,
        activityFormData: expect.arrayContaining([
          { dataKey: 'ActivityDiagnosisId', dataValue: mange?.sv_id },
          { dataKey: 'Dosage', dataValue: '5 ml' },
        ]),
      })),
    );
    expect(await sale.manager.all()).toMatchObject([{ animalId: 2, cost: 820.5 }]);
    expect(await breeding.manager.all()).toMatchObject([{ animalId: 1, cost: 0 }]);
    expect(await groupMovement.manager.all()).toMatchObject([{ animalId: 1, groupId: 1 }]);
    expect(await pastureMaintenance.manager.all()).toMatchObject([{ maintenanceCost: 40 }]);
    expect(await other.getFilter({})).toMatchObject([
      { amount: 12.5, notes: 'hay', recordDate: DATE },
      { amount: 12.5, notes: 'hay', recordDate: DATE },
    ]);
    expect(await phone.findUnsentRecords()).toEqual([]);
  },
);

test.each(['', 'Mon Jan 06 2020 10:00:00 GMT+0100'])(
  'records are pulled if an older app version has stored "%s" as the time of the last pull',
  async (lastRecord) => {
    backend = await startBackend({ ranch: 'demo' });
    const phone = await startSyncedPhone(backend);
    const before = await phone.FinanceManager.all();
    await phone.database.write(async (writer) => {
      await writer.delete(phone.FinanceManager.table);
      await writer.update(metaData).set({ lastRecord, last_modifed: Date.parse(lastRecord) });
    });
    await sync(phone);
    expect(await phone.FinanceManager.all()).toHaveLength(before.length);
    expect(phone.store.getState().sync.syncIconError).toBe(false);
  },
);
