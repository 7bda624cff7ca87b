import type { SQLiteTable } from 'drizzle-orm/sqlite-core';
import { database, type Reader, type Writer } from './database';

/** A table that keeps one row. */
export const singleRowTable = <Table extends SQLiteTable>(table: Table) => ({
  async get(reader: Reader = database.read): Promise<Table['$inferSelect'] | undefined> {
    const [row] = await reader
      .select()
      .from(table as SQLiteTable)
      .limit(1);
    return row;
  },

  /** Each row has an id of its own, by which later work can tell whether it is still there. */
  async set(writer: Writer, values: Partial<Table['$inferSelect']>): Promise<void> {
    const now = Date.now();
    await writer.delete(table);
    await writer
      .insert(table)
      .values({ ...values, created_at: now, updated_at: now } as Table['$inferInsert']);
  },
});
