import { and, eq, getTableName, inArray, sql } from 'drizzle-orm';
import { database, type Writer } from '@/database/database';
import type { SyncedTable } from '@/database/tableManager';
import { metaData } from '@/database/tables/session';

/**
 * Notes of rows that the back end may have without having named them. They carry no stamp, so they
 * are no marks, and the back end does not hear of them.
 */
export function unansweredIn(table: SyncedTable) {
  const name = `${getTableName(table)} unanswered`;
  return {
    /** Holds for the rows that are noted. */
    noted: sql`${table.id} IN (SELECT ${metaData.id} FROM ${metaData} WHERE ${metaData.table_name} = ${name})`,
    note: (writer: Writer, id: string) => writer.insert(metaData).values({ id, table_name: name }),
    forget: (writer: Writer, id: string) =>
      writer.delete(metaData).where(and(eq(metaData.table_name, name), eq(metaData.id, id))),
  };
}

/** Whether the back end may have one of these rows already, without the phone knowing its number. */
export const mayHaveArrived = async (localIds: string[]): Promise<boolean> =>
  (await database.read.$count(metaData, inArray(metaData.id, localIds))) > 0;
