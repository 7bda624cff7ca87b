import { eq, getTableName, sql } from 'drizzle-orm';
import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import type { Writer } from '@/database/database';
import { newLocalId } from '@/database/localId';
import type { NewRow, Row, SyncedTable, tableManager } from '@/database/tableManager';
import type { Envelope } from '@/services/http/responseEnvelope';
import { readModifyWrite } from './readModifyWrite';
import { storeAccepted } from './storeAccepted';

type ServerOwnedTable = SyncedTable & Record<'isDeleted' | 'updated_at', SQLiteColumn>;

interface RanchList<Table extends ServerOwnedTable, Item, Form> {
  manager: ReturnType<typeof tableManager<Table>>;
  /** The column by which people know a record. */
  name: SQLiteColumn;
  row(record: Item): NewRow<Table>;
  /** Brings what others have changed. */
  pull(): Promise<void>;
  /** What people can change of a record, and how the back end is asked to. */
  form(row: Row<Table>): Form;
  change(id: number, form: Form): Promise<Envelope<Item>>;
  /** What is stored together with a record that is added or changed here. */
  alsoStore?(writer: Writer, form: Partial<Form>): Promise<unknown>;
  /** Gives deleted records, too, since old work names them. */
  includeDeleted?: true;
}

/**
 * A list that only the back end can change. The phone keeps a copy, so that it can be read offline,
 * and a change that is refused fails with the back end's words and leaves the copy as it was.
 */
export function createServerOwnedList<
  Table extends ServerOwnedTable,
  Item extends { id: number },
  Form extends object,
>({
  manager,
  name,
  row,
  pull,
  form,
  change,
  alsoStore: besides,
  includeDeleted: withDeleted,
}: RanchList<Table, Item, Form>) {
  const { table } = manager;
  const key = getTableName(table);
  const order = sql`ORDER BY ${table.updated_at} DESC, lower(${name})`;
  const present = () => manager.find(sql`WHERE ${table.isDeleted} IS NOT 1 ${order}`);
  const get = withDeleted ? () => manager.find(order) : present;

  /** Has the back end make or change a record, and gives it as the phone now keeps it. */
  async function save(
    request: Promise<Envelope<Item>>,
    wanted: Partial<Form>,
  ): Promise<Row<Table> | undefined> {
    const { result } = await storeAccepted(request, async (writer, record) => {
      const taken: { isDeleted?: unknown } & NewRow<Table> = row(record);
      await manager.storePulled(writer, [taken]);
      if (!taken.isDeleted) await besides?.(writer, wanted);
    });
    return manager.byServerId(result.id);
  }

  async function current(id: number): Promise<Form> {
    await pull();
    const now = await manager.byServerId(id);
    if (!now) throw new Error(`A record of ${key} is gone`);
    return form(now);
  }

  return {
    /** The table's name, by which the back end says that there is something to pull. */
    key,
    pull,
    /** What was changed last comes first. */
    get,

    change: readModifyWrite({
      ask: current,
      send: (id, wanted: Form) => save(change(id, wanted), wanted),
    }),

    /** Has the back end add a record; a retry with the same idempotency key does not add a second one. */
    createAddFunction:
      <New extends Partial<Form>>(
        request: (record: New, frontendBatchId: string) => Promise<Envelope<Item>>,
      ) =>
      async (record: New, idempotencyKey = newLocalId()): Promise<Row<Table> | undefined> => {
        const added = await save(request(record, idempotencyKey), record);
        // Somebody has deleted the record that an earlier try had added.
        return added?.isDeleted ? save(request(record, newLocalId()), record) : added;
      },

    /** Has the back end delete a record, and gives those that remain. */
    async remove(id: number, request: Promise<Envelope<unknown>>): Promise<Row<Table>[]> {
      await storeAccepted(request, (writer) =>
        manager.updateWhere(writer, eq(table.sv_id, id), { isDeleted: true } as NewRow<Table>),
      );
      return present();
    },
  };
}
