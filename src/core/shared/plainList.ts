import { getTableColumns } from 'drizzle-orm';
import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import type { NewRow, Row, tableManager } from '@/database/tableManager';
import type { Envelope } from '@/services/http/envelope';
import type { FormOf, NewOf, RecordOf, Since } from '@/services/records';
import { identity } from './described';
import { pullChanges } from './pullChanges';
import { type ListTable, ranchList } from './ranchList';

interface Requests<Table extends ListTable> {
  /** Asks for what has changed. */
  pull(since: Since): Promise<Envelope<RecordOf<Table>[]>>;
  add(form: NewOf<Table>): Promise<Envelope<RecordOf<Table>>>;
  change(record: FormOf<Table> & { id: number }): Promise<Envelope<RecordOf<Table>>>;
  remove(record: { id: number }): Promise<Envelope<unknown>>;
}

/**
 * A `ranchList` whose records bear the names of their columns, so that all else follows from the table.
 * People know a record by the column `name`.
 */
export function plainList<Table extends ListTable & { name: SQLiteColumn }>(
  manager: ReturnType<typeof tableManager<Table>>,
  { pull, add, change, remove }: Requests<Table>,
) {
  const { table } = manager;
  const { id: _, sv_id, created_at, updated_at, isDeleted, ...asked } = getTableColumns(table);
  const pick = (names: string[], from: object) =>
    Object.fromEntries(Object.entries(from).filter(([name]) => names.includes(name)));

  /** A record that says nothing about its deletion leaves hidden what was deleted here. */
  const row = (record: RecordOf<Table>) =>
    ({
      ...pick([...Object.keys(asked), 'isDeleted'], record),
      ...identity(record),
    }) as NewRow<Table>;

  const list = ranchList({
    manager,
    name: table.name,
    row,
    pull: pullChanges(manager, pull, row),
    form: (known: Row<Table>) => pick(Object.keys(asked), known) as FormOf<Table>,
    change: (id, form) => change({ ...form, id }),
  });
  return {
    ...list,
    add: list.adding(
      ({ name }: FormOf<Table>) => name,
      (frontendBatchId, form) => add({ ...form, frontendBatchId }),
    ),
    remove: (id: number) => list.remove(id, remove({ id })),
  };
}
