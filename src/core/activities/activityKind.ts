import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import type { ActivityTypeId } from '@/constants/activities';
import { database, type Reader, type Writer } from '@/database/database';
import { type NewRow, type Row, type SyncedTable, tableManager } from '@/database/tableManager';
import type { animal } from '@/database/tables/register';
import { api } from '@/services/api';
import { isOnline } from '@/services/http/client';
import { accepted, Refusal } from '@/services/http/envelope';
import type { ActivityAnswer, ActivityBody, ActivityRecord } from '@/services/records';
import { sessionGuard } from '@/services/session/epoch';
import { getLocalTimeZone, readDate } from '@/utils/dates';
import { groupBy } from '@/utils/groupBy';
import { AnimalManager } from '../animals/table';
import { readable } from '../shared/readable';
import { singleFlight } from '../shared/singleFlight';
import { BatchManager } from './batches';
import { serverIds, WAITING } from './references';

/** One save of an activity screen. */
export interface Activity<Subject> {
  userId: number;
  activityType: string;
  /** When it was done. */
  activityDate: number | string;
  /** When it was saved. */
  activityCreatedOn: number | string;
  notes: string;
  animals: Subject[];
}

/** An animal as an activity names it: by the back end's number, 0 for one that it does not know yet. */
export interface Subject {
  id: number;
  animalLocalId: string;
  visualId: string;
}

type ActivityTable = SyncedTable &
  Record<
    'activityBatch' | 'animalId' | 'animalLocalId' | 'activityDate' | 'activityCreatedOn' | 'notes',
    SQLiteColumn
  >;

/** A stored row on its way to the back end. */
export type Sent<Table extends ActivityTable> = Row<Table> & {
  /** Absent for an animal that is no longer on the phone. */
  animalServerId?: number;
};

type ActivityEndpoint = {
  [Name in keyof typeof api]: (typeof api)[Name] extends (
    given: ActivityBody,
  ) => Promise<{ result: ActivityAnswer }>
    ? Name
    : never;
}[keyof typeof api];

interface Definition<Table extends ActivityTable, Saved extends Activity<Subject>, Own> {
  typeId: ActivityTypeId;
  table: Table;
  endpoint: ActivityEndpoint;
  /** The member of a pulled record that holds what this kind alone has. */
  pulled: string;
  /** This kind's own columns for one animal of a save, and for one pulled record. */
  row(activity: Saved, animal: Saved['animals'][number]): NewRow<Table>;
  fromPulled(own: Own): NewRow<Table>;
  /** This kind's own members of the request for one batch. */
  body(rows: Sent<Table>[]): ActivityBody;
  /** What the activity changes on the animal; the same columns for every row. */
  effect?(row: Row<Table>): NewRow<typeof animal>;
}

/**
 * One kind of activity: recorded here, sent later, brought from other phones. A description says
 * what the kind alone has; everything that kinds share is here.
 */
export function activityKind<
  Table extends ActivityTable,
  Saved extends Activity<Subject>,
  Own = Record<string, never>,
>(kind: Definition<Table, Saved, Own>) {
  const manager = tableManager(kind.table);

  /** Stores the batch, its rows and what they change on the animals: all or nothing. */
  const add = (activity: Saved): Promise<Row<Table>[]> =>
    database.write(async (writer) => {
      const { userId, notes } = activity;
      const activityDate = readDate(activity.activityDate).getTime();
      const now = Date.now();
      const [batch] = await BatchManager.insert(writer, [
        {
          userId,
          notes,
          activityDate,
          activityTypeId: kind.typeId,
          created_at: now,
          updated_at: now,
        },
      ]);
      const rows = await manager.insert(
        writer,
        activity.animals.map((animal) => ({
          animalId: animal.id,
          animalLocalId: animal.animalLocalId,
          animalVisualId: animal.visualId,
          activityBatch: batch?.id,
          activityTypeId: kind.typeId,
          activityType: activity.activityType,
          activityDate,
          activityCreatedOn: readDate(activity.activityCreatedOn).getTime(),
          notes,
          ...kind.row(activity, animal),
        })) as NewRow<Table>[],
      );
      await changeAnimals(writer, rows, now);
      return rows;
    });

  async function changeAnimals(writer: Writer, rows: Row<Table>[], now: number) {
    const { effect } = kind;
    if (!effect) return;
    await AnimalManager.patchEach(
      writer,
      rows.map((row) => ({ id: row.animalLocalId as string, ...effect(row), updated_at: now })),
    );
  }

  /** Sends one batch. False while it names an animal that the back end does not know yet. */
  async function sendBatch(batch: string, rows: Row<Table>[]): Promise<boolean> {
    const stillSignedIn = sessionGuard();
    const animals = await serverIds(
      AnimalManager,
      rows.map((row) => row.animalLocalId as string),
    );
    const sent = rows.map((row): Sent<Table> => {
      const known = animals.get(row.animalLocalId as string);
      return { ...row, animalServerId: known ?? ((row.animalId as number) || undefined) };
    });
    if (sent.some((row) => row.animalServerId === WAITING)) return false;
    const [first] = sent as [Sent<Table>];
    const { result } = accepted(
      await api[kind.endpoint]({
        ...kind.body(sent),
        notes: first.notes,
        activityCreatedOn: utc(first.activityCreatedOn as number),
        validate: false,
        frontendBatchId: batch,
      }),
    );
    if (!result?.activites) throw new Refusal('The back end has not named the activity');
    await database.write(async (writer) => {
      stillSignedIn();
      await BatchManager.accept(writer, [
        { id: batch, sv_id: result.batchId, guid: result.batchName },
      ]);
      await manager.accept(
        writer,
        result.activites.slice(0, rows.length).map(({ id, activityBatchId }, at) => ({
          id: rows[at]?.id as string,
          sv_id: id,
          activityBatchId,
        })) as never,
      );
    });
    return result.activites.length >= rows.length;
  }

  /**
   * Sends what waits, one batch after the other. True when nothing is left waiting, nothing at all
   * when offline. A batch that is refused stays, and the others go on.
   */
  const dataSync = singleFlight(async (): Promise<boolean | undefined> => {
    if (!(await isOnline())) return undefined;
    const waiting = await manager.waiting();
    let everything = true;
    for (const [batch, rows] of groupBy(waiting, (row) => row.activityBatch as string)) {
      try {
        everything = (await sendBatch(batch, rows)) && everything;
      } catch (error) {
        console.warn('An activity was not accepted', kind.endpoint, error);
        everything = false;
      }
    }
    return everything;
  });

  /** Adds the records that are new here; an activity, once recorded, does not change. */
  async function storePulled(writer: Writer, records: ActivityRecord[]): Promise<void> {
    const fresh = await withoutKnown(writer, records);
    const animals = await AnimalManager.localIds(
      writer,
      fresh.map((record) => record.animalId),
    );
    await manager.insert(
      writer,
      readable(fresh, (record) => ({
        animalId: record.animalId,
        animalLocalId: animals.get(record.animalId) ?? '',
        animalVisualId: record.animalVisualId,
        activityBatchId: record.activityBatchId,
        activityBatch: record.activityBatch,
        activityTypeId: record.activityTypeId,
        activityType: record.activityType,
        activityDate: readDate(record.activityDate).getTime(),
        activityCreatedOn: readDate(getLocalTimeZone(record.activityCreatedOn)).getTime(),
        notes: record.notes ?? '',
        sv_id: record.id,
        created_at: readDate(record.createdOn).getTime(),
        updated_at: readDate(record.modifiedOn).getTime(),
        ...kind.fromPulled(record[kind.pulled] as Own),
      })) as NewRow<Table>[],
    );
  }

  async function withoutKnown(reader: Reader, records: ActivityRecord[]) {
    const known = await manager.localIds(
      reader,
      records.map(({ id }) => id),
    );
    return records.filter(({ id }) => !known.has(id));
  }

  return {
    typeId: kind.typeId,
    manager,
    add,
    dataSync,
    pending: () => manager.waiting(),
    storePulled,
  };
}

/** Instants travel as ISO texts in UTC. */
export const utc = (time: number) => new Date(time).toISOString();
