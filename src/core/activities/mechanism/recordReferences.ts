import { isInteger } from '@/utils/numbers';
import { type ServerIdLookup, toServerId } from '../../shared/serverIds';

/**
 * Returns the columns in which an activity refers to another record. Local ids are replaced by the
 * server ids that `serverId` returns. The function is also called with a `serverId` that only
 * collects the local ids.
 */
export type Reference<Row> = (row: Row, serverId: ServerIdLookup) => Partial<Row>;

/** Returns a `Reference` for a column that contains the id of a list value as text. */
export const listValueReference =
  <Column extends string>(column: Column) =>
  (row: Record<Column, string | null>, serverId: ServerIdLookup) =>
    ({ [column]: String(toServerId(row[column], serverId) ?? '') }) as Record<Column, string>;

/**
 * Converts the id of a list value for a request. A remaining local id becomes `null`, because its
 * list value is no longer stored.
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
