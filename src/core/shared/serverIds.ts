import { sql } from 'drizzle-orm';
import { type SyncedTable, tableManager } from '@/database/tableManager';
import { enums, maintenanceType } from '@/database/tables/lists';
import { animal } from '@/database/tables/ranch';
import { isInteger } from '@/utils/numbers';

const animals = tableManager(animal);
const listValues = tableManager(enums);
const maintenanceTypes = tableManager(maintenanceType);

/** The server id of a record that the back end has not accepted yet. */
export const NO_SERVER_ID = 0;

/** What the back end calls these animals, list values and maintenance types; one that is gone has no entry. */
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

/** The same value by the back end's id, if it is the local id of something that has one. */
export const toServerId = (value: unknown, serverId: ServerIdLookup) =>
  (isLocalId(value) && serverId(value)) || value;

/**
 * What the back end calls a record of the table, as a part of a query: somebody who chose it before it had a
 * number has chosen its local id. As long as it waits, nothing is found by this.
 */
export const serverIdSql = (table: SyncedTable, id: number | string) =>
  typeof id === 'number'
    ? id
    : sql`(SELECT ${table.sv_id} FROM ${table} WHERE ${table.id} = ${id} AND ${table.sv_id} <> 0)`;
