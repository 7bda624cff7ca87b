import { eq, getTableName, sql } from 'drizzle-orm';
import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import type { createTableManager, NewRow, Row, SyncedTable } from '@/database/createTableManager';
import type { Writer } from '@/database/database';
import { newLocalId } from '@/database/localId';
import type { Envelope } from '@/services/http/responseEnvelopeAndErrors';
import { createChangedFieldsUploader } from './createChangedFieldsUploader';
import { storeAcceptedChange } from './storeAcceptedChange';

type ServerOwnedTable = SyncedTable & Record<'isDeleted' | 'updated_at', SQLiteColumn>;

interface Options<Table extends ServerOwnedTable, Item, Form> {
  manager: ReturnType<typeof createTableManager<Table>>;
  /** The column that contains the record's name. The list is sorted by this name. */
  name: SQLiteColumn;
  toRow(record: Item): NewRow<Table>;
  pull(): Promise<void>;
  /** Returns the fields of a record that users can change. */
  toForm(row: Row<Table>): Form;
  change(id: number, form: Form): Promise<Envelope<Item>>;
  /** Stores related data in the transaction that stores an added or changed record. */
  alsoStore?(writer: Writer, form: Partial<Form>): Promise<unknown>;
  /** True if `get` also returns deleted records, because older activities refer to them. */
  includeDeleted?: true;
}

/**
 * A list of records that users can read offline, but change only online: each change is sent first,
 * and stored when the server has accepted it. If the server rejects a change, the call throws the
 * server's message.
 */
export function createListEditedOnline<
  Table extends ServerOwnedTable,
  Item extends { id: number },
  Form extends object,
>({
  manager,
  name,
  toRow,
  pull,
  toForm,
  change,
  alsoStore,
  includeDeleted,
}: Options<Table, Item, Form>) {
  const { table } = manager;
  const key = getTableName(table);
  const order = sql`ORDER BY ${table.updated_at} DESC, lower(${name})`;
  const notDeleted = () => manager.find(sql`WHERE ${table.isDeleted} IS NOT 1 ${order}`);
  const get = includeDeleted ? () => manager.find(order) : notDeleted;

  async function save(
    request: Promise<Envelope<Item>>,
    form: Partial<Form>,
  ): Promise<Row<Table> | undefined> {
    const { result } = await storeAcceptedChange(request, async (writer, record) => {
      const row: { isDeleted?: unknown } & NewRow<Table> = toRow(record);
      await manager.storePulled(writer, [row]);
      if (!row.isDeleted) await alsoStore?.(writer, form);
    });
    return manager.byServerId(result.id);
  }

  async function fetch(id: number): Promise<Form> {
    await pull();
    const row = await manager.byServerId(id);
    if (!row) throw new Error(`A record of ${key} is gone`);
    return toForm(row);
  }

  return {
    /**
     * The name of the list's database table. The time up to which the list was pulled is stored
     * under the same name.
     */
    key,
    pull,
    /** Returns the records that are stored on this device, most recently changed first. */
    get,

    change: createChangedFieldsUploader({
      fetch,
      send: (id, form: Form) => save(change(id, form), form),
    }),

    /**
     * Returns a function that adds a record on the server. A retry with the same idempotency key
     * does not add the record twice.
     */
    createAddFunction:
      <New extends Partial<Form>>(
        request: (record: New, frontendBatchId: string) => Promise<Envelope<Item>>,
      ) =>
      async (record: New, idempotencyKey = newLocalId()): Promise<Row<Table> | undefined> => {
        const added = await save(request(record, idempotencyKey), record);
        // An earlier attempt has added the record, and a user has deleted it since. Add the record
        // again.
        return added?.isDeleted ? save(request(record, newLocalId()), record) : added;
      },

    /** Deletes a record and returns the remaining records of the list. */
    async remove(id: number, request: Promise<Envelope<unknown>>): Promise<Row<Table>[]> {
      await storeAcceptedChange(request, (writer) =>
        manager.updateWhere(writer, eq(table.sv_id, id), { isDeleted: true } as NewRow<Table>),
      );
      return notDeleted();
    },
  };
}
