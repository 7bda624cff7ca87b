import { and, eq, inArray, isNull, ne, type SQL, sql } from 'drizzle-orm';
import type { SQLiteColumn, SQLiteTable } from 'drizzle-orm/sqlite-core';
import type { ListKind } from '@/constants/choiceLists';
import { DEFAULT_DATE } from '@/constants/sync';
import type { SqlValue } from '@/platform/sqlValueType';
import { groupBy } from '@/utils/objectsAndLists';
import {
  breedingMovement,
  groupMovementActivity,
  newTreatment,
  pastureMaintenance,
  saleManagementActivity,
} from './tables/activityTables';
import { cattleGroups, pastures } from './tables/animalsAndRanch';
import type { FormEntry } from './tables/jsonColumnContents';
import { metaData } from './tables/lastPullTimes';
import { enums } from './tables/listsAndForms';
import { groupMovement } from './tables/tablesOfOlderVersions';
import { userPreferences } from './tables/userAndRanchPreferences';
import type { Writer } from './transaction';

type OldRow = Record<string, SqlValue>;

/**
 * The parameters of an upgrade step. Steps run after the new tables are created and before the old
 * ones are dropped.
 */
interface Upgrade {
  writer: Writer;
  /** Returns the rows of an old table that have no server id, with all their old columns. */
  unsent(table: string): Promise<OldRow[]>;
}

interface Migration {
  toVersion: number;
  steps: ((upgrade: Upgrade) => Promise<void>)[];
}

/**
 * Deletes all rows of a table, which must not have unsent changes. The next pull inserts the rows
 * again.
 */
const clearTable =
  (table: SQLiteTable) =>
  async ({ writer }: Upgrade) => {
    await writer.delete(table);
  };

const resetWatermarks =
  (...keys: string[]) =>
  async ({ writer }: Pick<Upgrade, 'writer'>) => {
    await writer
      .update(metaData)
      .set({ last_modifed: 0, lastRecord: DEFAULT_DATE })
      .where(inArray(metaData.table_name, keys));
  };

/**
 * Copies unsent list values to their new table with their local ids, because unsent activities
 * refer to these ids.
 */
const moveListValues =
  (table: string, entityType: ListKind) =>
  async ({ writer, unsent }: Upgrade) => {
    for (const { id, name, description } of await unsent(table)) {
      await writer
        .insert(enums)
        .values({
          id: String(id),
          entityType,
          name: String(name),
          description: String(description ?? ''),
          isEditable: 1,
        })
        .onConflictDoNothing();
    }
  };

/**
 * Copies unsent group movements to their new table. Skips rows that an earlier upgrade has already
 * copied, even if the copies were sent since.
 */
async function moveGroupMovements({ writer }: Upgrade): Promise<void> {
  const keyOf = (row: typeof groupMovement.$inferSelect) =>
    `${row.activityBatch}\n${row.animalLocalId}`;
  const copied = new Set((await writer.select().from(groupMovementActivity)).map(keyOf));
  const unsent = await writer.select().from(groupMovement).where(eq(groupMovement.sv_id, 0));
  for (const { id, ...row } of unsent.filter((row) => !copied.has(keyOf(row)))) {
    await writer.insert(groupMovementActivity).values(row);
  }
}

/** The `priceUnitId` of US dollars, the default currency. */
const US_DOLLAR = 5;

/**
 * Adds a currency and a cost to unsent activities, which older versions stored without them.
 * Otherwise, the server would reject the activities.
 */
async function addMissingPrices({ writer }: Upgrade): Promise<void> {
  const [row] = await writer.select().from(userPreferences).limit(1);
  const chosen = row?.userPreferences?.find(({ fieldKey }) => fieldKey === 'CurrencyUnit');
  const priceUnitId = Number(chosen?.fieldValue) || US_DOLLAR;
  const unpriced = (table: Record<'sv_id' | 'priceUnitId', SQLiteColumn>): SQL | undefined =>
    and(eq(table.sv_id, 0), isNull(table.priceUnitId));

  const cost = sql<number>`CAST(${saleManagementActivity.salePrice} AS REAL)`;
  await writer
    .update(saleManagementActivity)
    .set({ priceUnitId, cost })
    .where(unpriced(saleManagementActivity));
  await writer
    .update(breedingMovement)
    .set({ priceUnitId, cost: 0 })
    .where(unpriced(breedingMovement));
  await writer.update(pastureMaintenance).set({ priceUnitId }).where(unpriced(pastureMaintenance));
}

const number = (value: SqlValue | undefined) => Number(value) || undefined;
const text = (value: SqlValue | undefined) => (value ? String(value) : undefined);
const isoDate = (value: SqlValue | undefined) => {
  const time = number(value);
  return time && new Date(time).toISOString();
};
/** Converts the id of a list value: a server id becomes a number, a local id becomes text. */
const listValueId = (value: SqlValue | undefined) =>
  /^\d+$/.test(String(value)) ? number(value) : text(value);

/**
 * Returns the treatment's notes. They also contain the values of old columns for which the new form
 * has no field.
 */
function notesOf({ treatmentName, activityLocation, activityContact, notes }: OldRow): string {
  const withoutField = [treatmentName, activityLocation, activityContact]
    .filter(Boolean)
    .join(', ');
  return [withoutField, notes].filter(Boolean).join('\n');
}

/**
 * Converts the old columns of a treatment to the values of the form that has replaced them, by the
 * `dataKey` of the form's fields.
 */
const treatmentFormValues: Record<string, (row: OldRow, animals: number) => unknown> = {
  ActivityDate: (row) => isoDate(row.movementDate),
  ActivityMedicationId: (row) => listValueId(row.activityMedicationId),
  ActivityDiagnosisId: (row) => listValueId(row.activityDiagnosisId),
  Dosage: (row) => text(row.dosage),
  ActivityTreatmentRouteId: (row) => number(row.activityTreatmentRouteId),
  PaymentDate: (row) => isoDate(row.paymentDate),
  // The old columns contain the total cost of all animals, but the new form contains the cost per
  // animal.
  Cost: (row, animals) => number(Number(row.cost) / animals),
  FinanceAgentId: (row) => number(row.financeAgentId) ?? text(row.financeAgentLocalId),
  Notes: (row) => text(notesOf(row)),
};

async function fillTreatmentForms({ writer, unsent }: Upgrade): Promise<void> {
  await writer.delete(newTreatment).where(ne(newTreatment.sv_id, 0));
  for (const rows of groupBy(await unsent('newTreatment'), (row) => row.activityBatch).values()) {
    for (const row of rows) {
      const activityFormData: FormEntry[] = Object.entries(treatmentFormValues)
        .map(([dataKey, convert]) => ({ dataKey, dataValue: convert(row, rows.length) }))
        .filter(({ dataValue }) => dataValue !== undefined);
      await writer
        .update(newTreatment)
        .set({
          activityFormData,
          formDataKey: 'TreatmentActivityForm',
          notes: notesOf(row),
          sv_id: 0,
        })
        .where(eq(newTreatment.id, String(row.id)));
    }
  }
}

/**
 * Corrects the times of tasks that older versions stored wrongly, because they took the UTC time
 * for the local time. The next pull fetches all tasks again.
 */
export async function correctTimeZoneOfOldTasks({
  writer,
}: Pick<Upgrade, 'writer'>): Promise<void> {
  const correctTime = (stored: SqlValue = null) =>
    Number(stored) - new Date(Number(stored)).getTimezoneOffset() * 60_000;
  const tasks = await writer.rows('SELECT id, dueDate, remindMeDate FROM calendars');
  await writer.runOver(
    tasks.map(([id = null, due, reminder]) => [id, correctTime(due), correctTime(reminder)]),
    (given) => `UPDATE calendars SET dueDate = given.column2, remindMeDate = given.column3
      FROM (${given}) AS given WHERE calendars.id = given.column1`,
  );
  await resetWatermarks('calendars')({ writer });
}

/**
 * The steps that change rows when the database is upgraded, oldest version first. New tables,
 * columns and indexes are created without one.
 */
export const migrations: Migration[] = [
  { toVersion: 4, steps: [clearTable(pastures), clearTable(cattleGroups)] },
  {
    toVersion: 6,
    steps: [
      moveListValues('medication', 'ActivityMedication'),
      moveListValues('diagnosis', 'ActivityDiagnosis'),
      moveListValues('purpose', 'ActivityPurpose'),
      moveListValues('deathCause', 'DeathCause'),
    ],
  },
  {
    toVersion: 14,
    steps: [
      fillTreatmentForms,
      addMissingPrices,
      moveGroupMovements,
      resetWatermarks('animal', 'pasturess', 'cattlegroups', 'activity'),
    ],
  },
];
