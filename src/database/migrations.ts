import { and, eq, inArray, isNull, ne, type SQL, sql } from 'drizzle-orm';
import type { SQLiteColumn, SQLiteTable } from 'drizzle-orm/sqlite-core';
import { DEFAULT_DATE } from '@/constants/appConstants';
import type { ListKind } from '@/constants/listKinds';
import type { SqlValue } from '@/platform/sqlValue';
import { groupBy } from '@/utils/groupBy';
import { metaData, userPreferences } from './tables/account';
import {
  breedingMovement,
  groupMovement,
  groupMovementActivity,
  newTreatment,
  pastureMaintenance,
  saleManagementActivity,
} from './tables/activities';
import type { FormEntry } from './tables/jsonTypes';
import { enums } from './tables/lists';
import { cattleGroups, pastures } from './tables/ranch';
import type { Writer } from './transaction';

type OldRow = Record<string, SqlValue>;

/** An older database whose tables already stand as they are declared now. */
interface Upgrade {
  writer: Writer;
  /** What a table of the older database held and the back end never got, in its old columns. */
  unsent(table: string): Promise<OldRow[]>;
}

interface Migration {
  toVersion: number;
  steps: ((upgrade: Upgrade) => Promise<void>)[];
}

/** For rows that are only copies of the back end's: they come again, and right, with a pull. */
const forget =
  (table: SQLiteTable) =>
  async ({ writer }: Upgrade) => {
    await writer.delete(table);
  };

/** The next pull brings all records of these watermarks again. */
const pullAgain =
  (...keys: string[]) =>
  async ({ writer }: Pick<Upgrade, 'writer'>) => {
    await writer
      .update(metaData)
      .set({ last_modifed: 0, lastRecord: DEFAULT_DATE })
      .where(inArray(metaData.table_name, keys));
  };

/** Users' own values, whose local ids stand in activities that wait to be sent. */
const moveValues =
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

/** An earlier upgrade may have copied them already, and the copies may have been sent since. */
async function moveGroupMovements({ writer }: Upgrade): Promise<void> {
  const nameOf = (row: typeof groupMovement.$inferSelect) =>
    `${row.activityBatch}\n${row.animalLocalId}`;
  const copied = new Set((await writer.select().from(groupMovementActivity)).map(nameOf));
  const waiting = await writer.select().from(groupMovement).where(eq(groupMovement.sv_id, 0));
  for (const { id, ...row } of waiting.filter((row) => !copied.has(nameOf(row)))) {
    await writer.insert(groupMovementActivity).values(row);
  }
}

/** The currency of a ranch that has chosen none. */
const US_DOLLAR = 5;

/** Older activities name no currency and not always a cost; the back end takes none without. */
async function priceUnsent({ writer }: Upgrade): Promise<void> {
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
const instant = (value: SqlValue | undefined) => {
  const time = number(value);
  return time && new Date(time).toISOString();
};
/** The back end's number, or the local id of a value that was never sent. */
const choice = (value: SqlValue | undefined) =>
  /^\d+$/.test(String(value)) ? number(value) : text(value);

/** The form does not ask for the treatment's name, where it was given and by whom. */
function notesOn({ treatmentName, activityLocation, activityContact, notes }: OldRow): string {
  const unasked = [treatmentName, activityLocation, activityContact].filter(Boolean).join(', ');
  return [unasked, notes].filter(Boolean).join('\n');
}

/** What a treatment was asked in columns of its own, as answers to the form that took their place. */
const treatmentAnswers: Record<string, (row: OldRow, animals: number) => unknown> = {
  ActivityDate: (row) => instant(row.movementDate),
  ActivityMedicationId: (row) => choice(row.activityMedicationId),
  ActivityDiagnosisId: (row) => choice(row.activityDiagnosisId),
  Dosage: (row) => text(row.dosage),
  ActivityTreatmentRouteId: (row) => number(row.activityTreatmentRouteId),
  PaymentDate: (row) => instant(row.paymentDate),
  // Each row held the cost of the whole treatment, the form wants each animal's share.
  Cost: (row, animals) => number(Number(row.cost) / animals),
  FinanceAgentId: (row) => number(row.financeAgentId) ?? text(row.financeAgentLocalId),
  Notes: (row) => text(notesOn(row)),
};

async function fillTreatmentForms({ writer, unsent }: Upgrade): Promise<void> {
  await writer.delete(newTreatment).where(ne(newTreatment.sv_id, 0));
  for (const rows of groupBy(await unsent('newTreatment'), (row) => row.activityBatch).values()) {
    for (const row of rows) {
      const activityFormData: FormEntry[] = Object.entries(treatmentAnswers)
        .map(([dataKey, answer]) => ({ dataKey, dataValue: answer(row, rows.length) }))
        .filter(({ dataValue }) => dataValue !== undefined);
      await writer
        .update(newTreatment)
        .set({
          activityFormData,
          formDataKey: 'TreatmentActivityForm',
          notes: notesOn(row),
          sv_id: 0,
        })
        .where(eq(newTreatment.id, String(row.id)));
    }
  }
}

/**
 * Earlier applications stored the time in Greenwich as if it were the device's own. They are known by a
 * table of tasks that lacks a column of ours.
 */
export async function convertOldTaskTimes({ writer }: Pick<Upgrade, 'writer'>): Promise<void> {
  const instant = (stored: SqlValue = null) =>
    Number(stored) - new Date(Number(stored)).getTimezoneOffset() * 60_000;
  const tasks = await writer.rows('SELECT id, dueDate, remindMeDate FROM calendars');
  await writer.runOver(
    tasks.map(([id = null, due, reminder]) => [id, instant(due), instant(reminder)]),
    (given) => `UPDATE calendars SET dueDate = given.column2, remindMeDate = given.column3
      FROM (${given}) AS given WHERE calendars.id = given.column1`,
  );
  await pullAgain('calendars')({ writer });
}

/**
 * What upgrades do to rows, oldest first. Tables, columns and indexes follow from their
 * declarations and need no step.
 */
export const migrations: Migration[] = [
  { toVersion: 4, steps: [forget(pastures), forget(cattleGroups)] },
  {
    toVersion: 6,
    steps: [
      moveValues('medication', 'ActivityMedication'),
      moveValues('diagnosis', 'ActivityDiagnosis'),
      moveValues('purpose', 'ActivityPurpose'),
      moveValues('deathCause', 'DeathCause'),
    ],
  },
  {
    toVersion: 14,
    steps: [
      fillTreatmentForms,
      priceUnsent,
      moveGroupMovements,
      pullAgain('animal', 'pasturess', 'cattlegroups', 'activity'),
    ],
  },
];
