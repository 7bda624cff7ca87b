import { and, eq, inArray, type SQL } from 'drizzle-orm';
import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import { database, type Writer } from '@/database/database';
import type { Patch, Row, SyncedTable, tableManager } from '@/database/tableManager';
import { accepted, type Envelope, isRefused } from '@/services/http/envelope';
import { sessionGuard } from '@/services/session/epoch';
import { arrivals, pullFinance } from './pull';
import { unansweredIn } from './unanswered';

interface Once<Table extends SyncedTable> {
  manager: ReturnType<typeof tableManager<Table>>;
  /** What the back end gives back as it got it: two rows that have these alike are one record. */
  alike: SQLiteColumn[];
  /** What else is true of records that this phone has sent. */
  ours?(): SQL;
  /** Stores that the back end has a row. */
  accept(writer: Writer, row: Patch<Table> & { sv_id: number }): Promise<void>;
}

const isDeleted = (row: object) => 'isDeleted' in row && row.isDeleted === true;

/**
 * Sends records by which the back end can't tell a repeat. The phone notes what it is about to send;
 * if nobody has said that it arrived, it looks for it among the back end's records before it sends
 * anything more. A row that is deleted while it is noted stays noted until the back end has deleted
 * it, too.
 */
export function sendOnce<Table extends SyncedTable>({ manager, alike, ours, accept }: Once<Table>) {
  const { table } = manager;
  const { noted, note, forget } = unansweredIn(table);

  /** The one of these new records that this row is. */
  function arrived(row: Row<Table>, numbers: number[], writer: Writer) {
    const same = alike.map((column) => eq(column, row[column.name as keyof Row<Table>]));
    return manager.first(and(...same, ours?.(), inArray(table.sv_id, numbers)) as SQL, writer);
  }

  async function take(writer: Writer, id: string, record: object): Promise<void> {
    const now = await manager.byLocalId(id, writer);
    if (!now) return;
    const stays = isDeleted(now) ? { isDeleted: true } : {};
    await accept(writer, { ...record, ...stays, id } as never);
    if (!isDeleted(now)) await forget(writer, id);
  }

  /** The row that may have arrived without an answer. */
  const unheard = (writer?: Writer) => manager.first(and(noted, eq(table.sv_id, 0)) as SQL, writer);

  /** In the write that stores what a pull has brought, so that nobody ever counts a record twice. */
  arrivals.set(table, async (writer, numbers) => {
    const sent = await unheard(writer);
    const found = sent && (await arrived(sent, numbers, writer));
    if (found) await take(writer, sent.id as string, found);
  });

  /** Finds out whether the row arrived of which nobody has spoken. */
  async function settle(): Promise<void> {
    const stillSignedIn = sessionGuard();
    if (!(await unheard())) return;
    await pullFinance();
    await database.write(async (writer) => {
      stillSignedIn();
      const lost = await unheard(writer);
      if (lost) await forget(writer, lost.id as string);
    });
  }

  /** Says how the answer is stored, for `pushPending`. */
  async function send<Result extends { id: number }>(
    row: Row<Table>,
    request: () => Promise<Envelope<Result>>,
    columns: (result: Result) => object,
  ) {
    const id = row.id as string;
    const stillSignedIn = sessionGuard();
    await settle();
    const isDue = await database.write(async (writer) => {
      stillSignedIn();
      const now = await manager.byLocalId(id, writer);
      if (!now || now.sv_id || isDeleted(now)) return false;
      await note(writer, id);
      return true;
    });
    if (!isDue) return async () => {};
    try {
      const { result } = accepted(await request());
      return (writer: Writer) => take(writer, id, { ...columns(result), sv_id: result.id });
    } catch (error) {
      // Somebody else's record that is alike must not be taken for one that was refused.
      if (isRefused(error)) await database.write((writer) => forget(writer, id));
      throw error;
    }
  }

  return { send, settle, forget };
}
