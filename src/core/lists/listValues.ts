import { eq, inArray } from 'drizzle-orm';
import { GENERAL_ENUM, type ListKind } from '@/constants/listKinds';
import { and } from '@/database/conditions';
import { enums } from '@/database/tables/lists';
import type { ListValue } from '@/store/rows';
import { groupBy } from '@/utils/groupBy';
import { sortValuesByName } from '@/utils/texts';
import { ListValueManager } from './tableManager';

// Deleted values stay in every list, since old records name them; only choices leave them out.

async function inLists(kinds: readonly ListKind[]) {
  const values = await ListValueManager.where(inArray(enums.entityType, [...kinds]));
  return sortValuesByName(values).sort((a, b) => Number(b.isEditable) - Number(a.isEditable));
}

/** One list: the values that can be changed first, then by name. */
export const getEnumData = (kind: ListKind) => inLists([kind]);

/** The lists that the store always holds. */
export async function getGeneralEnum(): Promise<Partial<Record<ListKind, ListValue[]>>> {
  const byKind = groupBy(await inLists(GENERAL_ENUM), ({ entityType }) => entityType);
  return Object.fromEntries(GENERAL_ENUM.map((kind) => [kind, byKind.get(kind) ?? []]));
}

/** What an activity calls one of its values: by its present name, or as the activity was recorded. */
export function getActivityCommonEnum(
  list: ListValue[] | undefined,
  id: number | string | null | undefined,
  name: string,
): string | undefined {
  if (!id || id === '0') return name;
  return list?.find((value) => value.id === id || value.sv_id === Number(id))?.name;
}

interface Paid {
  financeAgentId: number | null;
  financeAgentLocalId?: string | null;
}

/** Whom an activity was paid to or by. */
export const getEnumsRecord = (
  { financeAgentId, financeAgentLocalId }: Paid,
  kind: 'FinanceVendor' | 'FinanceCustomer',
): Promise<ListValue | undefined> =>
  financeAgentId
    ? ListValueManager.first(and(eq(enums.entityType, kind), eq(enums.sv_id, financeAgentId)))
    : ListValueManager.byLocalId(financeAgentLocalId ?? '');
