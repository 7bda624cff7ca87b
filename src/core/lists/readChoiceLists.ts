import { inArray } from 'drizzle-orm';
import { COMMON_ENUMS, type ListKind } from '@/constants/choiceLists';
import { enums } from '@/database/tables/listsAndForms';
import { createAsyncAction } from '@/store/asyncAction';
import type { ListValue } from '@/store/recordTypes';
import { groupBy } from '@/utils/objectsAndLists';
import { sortValuesByName } from '@/utils/texts';
import { ListValueManager } from './tableManagers';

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

/** Returns all choice lists, such as breeds. */
export async function getGeneralEnum(): Promise<Partial<Record<ListKind, ListValue[]>>> {
  const byKind = groupBy(await getValues(COMMON_ENUMS), ({ entityType }) => entityType);
  return Object.fromEntries(COMMON_ENUMS.map((kind) => [kind, byKind.get(kind) ?? []]));
}

/**
 * Copies the values of one choice list, such as all breeds, from the database into the Redux store.
 */
export const getCommonEnum = createAsyncAction('GET_COMMON_ENUM', getEnumData, {
  success: (values, kind) => ({ [kind]: values }),
});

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
