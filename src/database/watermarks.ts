import { and, eq, sql } from 'drizzle-orm';
import { parseServerTime } from '@/utils/dates';
import { database, type Reader, type Writer } from './database';
import { metaData } from './tables/account';

/** How far a pull got: the stamp as the back end wrote it, and the instant it means. */
export interface Watermark {
  text: string;
  time: number;
}

export interface TableSyncTime {
  tableName: string;
  lastSyncedAt: string;
}

const instant = (stamp: string) => parseServerTime(stamp).getTime();

/** From here on, what changed in this moment comes again. */
export function watermarkBefore(stamp: string): Watermark {
  const time = instant(stamp) - 1;
  return { text: new Date(time).toISOString(), time };
}

async function row(key: string, reader: Reader) {
  const rows = await reader
    .select()
    .from(metaData)
    .where(eq(metaData.table_name, key))
    .orderBy(sql`rowid`)
    .limit(1);
  return rows[0];
}

/** One mark for each pulled table or list, moved only in the write that stores what was pulled. */
export const watermarks = {
  async get(key: string, reader: Reader = database.read): Promise<Watermark | undefined> {
    const found = await row(key, reader);
    return found && { text: found.lastRecord, time: found.last_modifed };
  },

  async set(writer: Writer, key: string, stamp: string): Promise<void> {
    const values = { lastRecord: stamp, last_modifed: instant(stamp) };
    const found = await row(key, writer);
    if (found) await writer.update(metaData).set(values).where(eq(metaData.id, found.id));
    else await writer.insert(metaData).values({ table_name: key, ...values });
  },

  /**
   * Moves a mark on, unless it stands elsewhere by now; tells whether it did. A first load does this
   * all the time: it takes the device one turn, since neither statement finds a row to be fetched.
   */
  async advance(writer: Writer, key: string, from: string, to: string): Promise<boolean> {
    const [others] = await Promise.all([
      writer.rows('SELECT 1 FROM "metaData" WHERE table_name = ? AND lastRecord <> ?', [key, from]),
      writer
        .update(metaData)
        .set({ lastRecord: to, last_modifed: instant(to) })
        .where(and(eq(metaData.table_name, key), eq(metaData.lastRecord, from))),
    ]);
    return others.length === 0;
  },

  /** What has changed from this moment on comes again. */
  async rewind(writer: Writer, key: string, time: number): Promise<void> {
    const mark = await watermarks.get(key, writer);
    if (!mark || time > mark.time) return;
    await watermarks.set(writer, key, watermarkBefore(new Date(time).toISOString()).text);
  },

  async all(): Promise<TableSyncTime[]> {
    const rows = await database.read.select().from(metaData);
    return rows.map(({ table_name, lastRecord }) => ({
      tableName: table_name,
      lastSyncedAt: lastRecord,
    }));
  },
};
