import { isInteger } from '@/utils/numbers';
import { type ServerIdLookup, toServerId } from '../../shared/serverIds';

/**
 * The columns in which a row names another record, with the back end's id in place of the local one
 * where there is one. It is also called just to learn which ids it asks for.
 */
export type Reference<Row> = (row: Row, serverId: ServerIdLookup) => Partial<Row>;

/** A column that holds the id of a list value as text. */
export const listValueReference =
  <Column extends string>(column: Column) =>
  (row: Record<Column, string | null>, serverId: ServerIdLookup) =>
    ({ [column]: String(toServerId(row[column], serverId) ?? '') }) as Record<Column, string>;

/** What such a column says to the back end: nothing for a value that is no longer on the phone. */
export const listValueForRequest = (id: string | null) => (isInteger(id) && Number(id)) || null;

interface Paid {
  financeAgentId: number | null;
  financeAgentLocalId: string | null;
}

/** Whom an activity was paid to or by. */
export const financeAgentReference: Reference<Paid> = (
  { financeAgentId, financeAgentLocalId },
  serverId,
) => ({
  financeAgentId:
    financeAgentId || (financeAgentLocalId && serverId(financeAgentLocalId)) || financeAgentId,
});

/** Left out of the request when the agent is no longer on the phone. */
export const financeAgentForRequest = ({ financeAgentId, financeAgentLocalId }: Paid) =>
  financeAgentId || (financeAgentLocalId ? undefined : 0);
