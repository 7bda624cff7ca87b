import { sql } from 'drizzle-orm';
import { type SyncedTable, tableManager } from '@/database/tableManager';
import { enums, maintenanceType } from '@/database/tables/lists';
import { animal } from '@/database/tables/ranch';
import { isInteger } from '@/utils/numbers';

const animals = tableManager(animal);
const listValues = tableManager(enums);
const maintenanceTypes = tableManager(maintenanceType);

/** The `sv_id` of rows that the server has not accepted yet. */
export const NO_SERVER_ID = 0;

/**
 * Returns the server ids of animals, list values and maintenance types by their local ids. Ids whose
 * row no longer exists are missing in the result; pending rows have the server id 0.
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

/** Returns the server id if `value` is the local id of a record that has one, else `value` itself. */
export const toServerId = (value: unknown, serverId: ServerIdLookup) =>
  (isLocalId(value) && serverId(value)) || value;

/**
 * Returns SQL for the server id of a row, to compare a column with. A local id is looked up in `table`.
 * Until that row has a server id, the SQL yields NULL, which matches nothing.
 */
export const serverIdSql = (table: SyncedTable, id: number | string) =>
  typeof id === 'number'
    ? id
    : sql`(SELECT ${table.sv_id} FROM ${table} WHERE ${table.id} = ${id} AND ${table.sv_id} <> 0)`;
