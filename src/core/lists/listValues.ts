import { eq, inArray } from 'drizzle-orm';
import { GENERAL_ENUM, type ListKind } from '@/constants/serverChoiceListNames';
import { and } from '@/database/sqlConditions';
import { enums } from '@/database/tables/listsAndForms';
import type { ListValue } from '@/store/recordTypes';
import { groupBy } from '@/utils/groupBy';
import { sortValuesByName } from '@/utils/texts';
import { ListValueManager } from './tableManager';

// The database keeps deleted values of choice lists, such as breeds, because older records refer to
// them. Forms must not offer these deleted values.

async function getValues(kinds: readonly ListKind[]) {
  const values = await ListValueManager.where(inArray(enums.entityType, [...kinds]));
  return sortValuesByName(values).sort((a, b) => Number(b.isEditable) - Number(a.isEditable));
}

/**
 * Returns the values of a choice list, such as all breeds, sorted by name. Values that users can
 * edit come first.
 */
export const getEnumData = (kind: ListKind) => getValues([kind]);

/** Returns all choice lists, such as breeds, that the Redux store always contains. */
export async function getGeneralEnum(): Promise<Partial<Record<ListKind, ListValue[]>>> {
  const byKind = groupBy(await getValues(GENERAL_ENUM), ({ entityType }) => entityType);
  return Object.fromEntries(GENERAL_ENUM.map((kind) => [kind, byKind.get(kind) ?? []]));
}

/**
 * Returns the current name of a list value, such as a cause of death, to which an activity refers.
 * If the activity contains no id, returns `name`, which was recorded with the activity.
 */
export function getActivityCommonEnum(
  list: ListValue[] | undefined,
  id: number | string | null | undefined,
  name: string,
): string | undefined {
  if (!id || id === '0') return name;
  return list?.find((value) => value.id === id || value.sv_id === Number(id))?.name;
}

interface WithFinanceAgent {
  financeAgentId: number | null;
  financeAgentLocalId?: string | null;
}

/** Returns the vendor or customer of an activity. */
export const getEnumsRecord = (
  { financeAgentId, financeAgentLocalId }: WithFinanceAgent,
  kind: 'FinanceVendor' | 'FinanceCustomer',
): Promise<ListValue | undefined> =>
  financeAgentId
    ? ListValueManager.first(and(eq(enums.entityType, kind), eq(enums.sv_id, financeAgentId)))
    : ListValueManager.byLocalId(financeAgentLocalId ?? '');
