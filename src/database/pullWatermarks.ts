import { and, eq, ne, notInArray, sql } from 'drizzle-orm';
import { parseServerTime } from '@/utils/parseDates';
import { database, type Reader, type Writer } from './database';
import { metaData } from './tables/lastPullTimes';

/** A watermark is the time up to which all changes of a table were pulled. */
export interface Watermark {
  /** The time of the watermark, in the format in which the server wrote it. */
  text: string;
  /** The time of the watermark in epoch milliseconds. */
  time: number;
}

export interface TableSyncTime {
  tableName: string;
  lastSyncedAt: string;
}

const milliseconds = (timestamp: string) => parseServerTime(timestamp).getTime();

/**
 * Returns a watermark just before `timestamp`, so that records changed at that time are pulled
 * again.
 */
export function createWatermarkJustBefore(timestamp: string): Watermark {
  const time = milliseconds(timestamp) - 1;
  return { text: new Date(time).toISOString(), time };
}

async function findRow(key: string, reader: Reader) {
  const rows = await reader
    .select()
    .from(metaData)
    .where(eq(metaData.table_name, key))
    .orderBy(sql`rowid`)
    .limit(1);
  return rows[0];
}

/**
 * Reads and stores the watermark of each pulled table: the time up to which its changes were
 * pulled. Set the watermark in the transaction that stores the pulled rows. Older versions of the
 * app may have stored an empty time, which counts as no watermark.
 */
export const watermarks = {
  async get(key: string, reader: Reader = database.read): Promise<Watermark | undefined> {
    const row = await findRow(key, reader);
    return row?.lastRecord ? { text: row.lastRecord, time: row.last_modifed } : undefined;
  },

  async set(writer: Writer, key: string, timestamp: string): Promise<void> {
    const values = { lastRecord: timestamp, last_modifed: milliseconds(timestamp) };
    const row = await findRow(key, writer);
    if (row) await writer.update(metaData).set(values).where(eq(metaData.id, row.id));
    else await writer.insert(metaData).values({ table_name: key, ...values });
  },

  /**
   * Changes the time up to which a table was pulled (its watermark) from `from` to `to`. If the
   * watermark is no longer `from`, changes nothing and returns false.
   */
  async advance(writer: Writer, key: string, from: string, to: string): Promise<boolean> {
    const changed = await writer
      .update(metaData)
      .set({ lastRecord: to, last_modifed: milliseconds(to) })
      .where(and(eq(metaData.table_name, key), eq(metaData.lastRecord, from)))
      .returning({ id: metaData.id });
    return changed.length > 0;
  },

  /**
   * Moves back the time up to which a table was pulled, so that the next pull fetches all records
   * again that were changed at or after `time`.
   */
  async rewind(writer: Writer, key: string, time: number): Promise<void> {
    const watermark = await watermarks.get(key, writer);
    if (!watermark || time > watermark.time) return;
    await watermarks.set(writer, key, createWatermarkJustBefore(new Date(time).toISOString()).text);
  },

  /**
   * Deletes the watermarks, so that the next sync pulls all records again, except for activities,
   * which never change.
   */
  async clear(writer: Writer): Promise<void> {
    await writer.delete(metaData).where(notInArray(metaData.table_name, ['activity', 'batches']));
  },

  async all(): Promise<TableSyncTime[]> {
    const rows = await database.read.select().from(metaData).where(ne(metaData.lastRecord, ''));
    return rows.map(({ table_name, lastRecord }) => ({
      tableName: table_name,
      lastSyncedAt: lastRecord,
    }));
  },
};
