import type { SQLiteTable } from 'drizzle-orm/sqlite-core';
import { database, type Reader, type Writer } from './database';

export const createSingleRowTableManager = <Table extends SQLiteTable>(table: Table) => ({
  async get(reader: Reader = database.read): Promise<Table['$inferSelect'] | undefined> {
    const [row] = await reader
      .select()
      .from(table as SQLiteTable)
      .limit(1);
    return row;
  },

  /**
   * Replaces the only row of the table. The new row gets a new id, so a later update by the old id
   * does not change it.
   */
  async set(writer: Writer, values: Partial<Table['$inferSelect']>): Promise<void> {
    const now = Date.now();
    await writer.delete(table);
    await writer
      .insert(table)
      .values({ ...values, created_at: now, updated_at: now } as Table['$inferInsert']);
  },
});
