import { isInteger } from '@/utils/texts';
import { type ServerIdLookup, toServerId } from '../../shared/serverIds';

/**
 * Returns the columns in which an activity refers to another record, such as a vendor, with the
 * server id of this record. `serverId` looks up the server id for a local id.
 */
export type Reference<Row> = (row: Row, serverId: ServerIdLookup) => Partial<Row>;

/**
 * Returns a function that replaces the local id of a list value in `column` by its server id, as
 * text.
 */
export const replaceListValueIdByServerId =
  <Column extends string>(column: Column) =>
  (row: Record<Column, string | null>, serverId: ServerIdLookup) =>
    ({ [column]: String(toServerId(row[column], serverId) ?? '') }) as Record<Column, string>;

/**
 * Returns the server id of a list value, such as a cause of death, for a request. Returns `null`
 * for a local id: a list value without a server id is no longer stored when the request is sent.
 */
export const getListValueIdForRequest = (id: string | null) =>
  (isInteger(id) && Number(id)) || null;

interface WithFinanceAgent {
  financeAgentId: number | null;
  financeAgentLocalId: string | null;
}

/**
 * Adds the server id of an activity's vendor or customer, if the activity contains only the local
 * id.
 */
export const financeAgentReference: Reference<WithFinanceAgent> = (
  { financeAgentId, financeAgentLocalId },
  serverId,
) => ({
  financeAgentId:
    financeAgentId || (financeAgentLocalId && serverId(financeAgentLocalId)) || financeAgentId,
});

/**
 * Returns the server id of the vendor or customer for a request: 0 if there is none, and
 * `undefined` if the vendor or customer is no longer stored.
 */
export const getFinanceAgentIdForRequest = ({
  financeAgentId,
  financeAgentLocalId,
}: WithFinanceAgent) => financeAgentId || (financeAgentLocalId ? undefined : 0);
