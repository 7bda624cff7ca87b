import { eq, getTableName, sql } from 'drizzle-orm';
import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import type { NewRow, Row, SyncedTable, tableManager } from '@/database/tableManager';
import { isOnline } from '@/services/http/client';
import type { Envelope } from '@/services/http/envelope';
import { sessionGuard } from '@/services/session/epoch';
import type { Operation } from '@/store/actionTypes';
import { asyncAction } from '@/store/asyncAction';
import { action, type Result } from '@/store/payloads';
import type { Dispatch } from '@/store/store';
import { keep } from './keep';
import { sameNameAgain } from './sameNameAgain';
import { wholeRecord } from './wholeRecord';

type ListTable = SyncedTable & Record<'isDeleted' | 'updated_at', SQLiteColumn>;

interface RanchList<Table extends ListTable, Item, Form, Name extends Operation> {
  manager: ReturnType<typeof tableManager<Table>>;
  /** The column by which people know a record. */
  name: SQLiteColumn;
  row(record: Item): NewRow<Table>;
  /** Brings what others have changed. */
  pull(): Promise<void>;
  /** What people can change of a record, and how the back end is asked to. */
  form(row: Row<Table>): Form;
  change(id: number, form: Form): Promise<Envelope<Item>>;
  /** What the store calls the reading of this list, and how it takes it. */
  operation: Name;
  payload(rows: Row<Table>[]): Result<Name>;
  /** The store keeps deleted records, too, since old work names them. */
  withDeleted?: true;
}

/**
 * A list that only the back end can change. The phone keeps a copy, so that it can be read offline,
 * and a change that is refused fails with the back end's words and leaves the copy as it was.
 */
export function ranchList<
  Table extends ListTable,
  Item extends { id: number },
  Form extends object,
  Name extends Operation,
>({
  manager,
  name,
  row,
  pull,
  form,
  change,
  operation,
  payload,
  withDeleted,
}: RanchList<Table, Item, Form, Name>) {
  const { table } = manager;
  const order = sql`ORDER BY ${table.updated_at} DESC, lower(${name})`;
  const present = () => manager.find(sql`WHERE ${table.isDeleted} IS NOT 1 ${order}`);
  const get = withDeleted ? () => manager.find(order) : present;

  const show = asyncAction(operation, get, { success: payload });

  async function refresh(dispatch: Dispatch): Promise<void> {
    const stillSignedIn = sessionGuard();
    if (!(await isOnline())) return;
    await pull();
    const rows = await get();
    stillSignedIn();
    dispatch(action(`${operation}_SUCCESS`, payload(rows)));
  }

  /** Has the back end make or change a record, and gives it as the phone now keeps it. */
  async function save(request: Promise<Envelope<Item>>): Promise<Row<Table> | undefined> {
    const { result } = await keep(request, (writer, record) =>
      manager.storePulled(writer, [row(record)]),
    );
    return manager.byServerId(result.id);
  }

  const known = (now: Row<Table> | undefined) => {
    if (!now) throw new Error(`A record of ${getTableName(table)} is gone`);
    return { form: form(now), changedAt: now.updated_at as number };
  };
  const whole = wholeRecord({
    kind: getTableName(table),
    async ask(id) {
      await pull();
      return known(await manager.byServerId(id));
    },
    send: (id, wanted: Form) => save(change(id, wanted)),
    taken: known,
  });

  return {
    /** As the store keeps it, what was changed last first. */
    get,

    /** Shows the list as the phone knows it at once, and as the back end does when it has answered. */
    list: () => async (dispatch: Dispatch) => {
      const rows = await dispatch(show());
      void refresh(dispatch).catch(console.warn);
      return rows;
    },

    save,
    ...whole,

    /** The same for a new record, which a second try does not make twice. */
    adding: <New>(
      knownAs: (record: New) => unknown,
      request: (frontendBatchId: string, record: New) => Promise<Envelope<Item>>,
    ) =>
      sameNameAgain(
        knownAs,
        (frontendBatchId, record: New) => save(request(frontendBatchId, record)),
        (row) => row?.isDeleted === true,
      ),

    /** Has the back end delete a record, and gives those that remain. */
    async remove(id: number, request: Promise<Envelope<unknown>>): Promise<Row<Table>[]> {
      await keep(request, (writer) =>
        manager.patch(writer, eq(table.sv_id, id), { isDeleted: true } as NewRow<Table>),
      );
      return present();
    },
  };
}
