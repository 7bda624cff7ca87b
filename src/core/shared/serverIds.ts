import { sql } from 'drizzle-orm';
import { createTableManager, type SyncedTable } from '@/database/createTableManager';
import { animal } from '@/database/tables/animalsAndRanch';
import { enums, maintenanceType } from '@/database/tables/listsAndForms';
import { isInteger } from '@/utils/texts';

const animals = createTableManager(animal);
const listValues = createTableManager(enums);
const maintenanceTypes = createTableManager(maintenanceType);

/** The value of the column `sv_id` (server id) in rows that the server has not accepted yet. */
export const NO_SERVER_ID = 0;

/**
 * Returns the server ids of animals, list values and maintenance types by their local ids. The
 * result lacks ids whose row no longer exists. Rows that were not sent yet have the server id 0.
 */
export async function findServerIds(localIds: Iterable<string>): Promise<Map<string, number>> {
  const ids = [...localIds];
  const found = await Promise.all(
    [animals, listValues, maintenanceTypes].map((table) => table.byLocalIds(ids)),
  );
  return new Map(found.flat().map(({ id, sv_id }) => [id, sv_id]));
}

export type ServerIdLookup = (localId: string) => number | undefined;

export const isLocalId = (id: unknown): id is string =>
  typeof id === 'string' && !!id && !isInteger(id);

/**
 * Returns the server id if `value` is the local id of a record that has a server id. Otherwise,
 * returns `value` itself.
 */
export const toServerId = (value: unknown, serverId: ServerIdLookup) =>
  (isLocalId(value) && serverId(value)) || value;

/**
 * Returns SQL for the server id of a record, for comparing it with a column. `id` is the server id
 * itself, or a local id that the SQL looks up in `table`. If the record has no server id yet, the
 * SQL yields NULL, which equals no column value.
 */
export const getServerIdSql = (table: SyncedTable, id: number | string) =>
  typeof id === 'number'
    ? id
    : sql`(SELECT ${table.sv_id} FROM ${table} WHERE ${table.id} = ${id} AND ${table.sv_id} <> 0)`;
