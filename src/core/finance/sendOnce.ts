import { and, eq, getTableName, inArray, ne, type SQL, sql } from 'drizzle-orm';
import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import { database, type Writer } from '@/database/database';
import type { Patch, Row, SyncedTable, tableManager } from '@/database/tableManager';
import { metaData } from '@/database/tables/session';
import { accepted, type Envelope } from '@/services/http/envelope';
import { sessionGuard } from '@/services/session/epoch';
import { pullFinance } from './pull';

interface Once<Table extends SyncedTable> {
  manager: ReturnType<typeof tableManager<Table>>;
  /** What the back end gives back as it got it: two rows that have these alike are one record. */
  alike: SQLiteColumn[];
  /** Stores that the back end has a row. */
  accept(writer: Writer, row: Patch<Table> & { sv_id: number }): Promise<void>;
}

/** Whether the back end may have one of these rows already, without the phone knowing its number. */
export const mayHaveArrived = async (localIds: string[]): Promise<boolean> =>
  (await database.read.$count(metaData, inArray(metaData.id, localIds))) > 0;

/**
 * Sends records by which the back end can't tell a repeat. The phone notes what it is about to send;
 * if nobody has said that it arrived, it looks for it among the back end's records before it sends
 * anything more.
 */
export function sendOnce<Table extends SyncedTable>({ manager, alike, accept }: Once<Table>) {
  const { table } = manager;
  // Without a stamp the row is no mark, and the back end does not hear of it.
  const note = `${getTableName(table)} unanswered`;
  const noted = eq(metaData.table_name, note);
  const forget = (writer: Writer) => writer.delete(metaData).where(noted);

  /** The row that a pull has brought since for the record that this row is. */
  function arrived(row: Row<Table>, writer: Writer) {
    const same = alike.map((column) => eq(column, row[column.name as keyof Row<Table>]));
    const later = sql`rowid > (SELECT rowid FROM ${table} WHERE id = ${row.id})`;
    return manager.first(and(...same, ne(table.sv_id, 0), later) as SQL, writer);
  }

  async function settle(stillSignedIn: () => void): Promise<void> {
    const [sent] = await database.read.select().from(metaData).where(noted);
    if (!sent) return;
    await pullFinance();
    await database.write(async (writer) => {
      stillSignedIn();
      const row = await manager.byLocalId(sent.id, writer);
      const found = row && (await arrived(row, writer));
      if (found) await accept(writer, { ...found, id: sent.id } as never);
      await forget(writer);
    });
  }

  /** Says how the answer is stored, for `pushPending`. */
  return async <Result extends { id: number }>(
    row: Row<Table>,
    request: () => Promise<Envelope<Result>>,
    columns: (result: Result) => object,
  ) => {
    const stillSignedIn = sessionGuard();
    await settle(stillSignedIn);
    const now = await manager.byLocalId(row.id as string);
    if (now?.sv_id) return async () => {};
    await database.write(async (writer) => {
      stillSignedIn();
      await writer.insert(metaData).values({ id: row.id as string, table_name: note });
    });
    const { result } = accepted(await request());
    return async (writer: Writer) => {
      await accept(writer, { ...columns(result), id: row.id, sv_id: result.id } as never);
      await forget(writer);
    };
  };
}
