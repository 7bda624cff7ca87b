import { inArray } from 'drizzle-orm';
import { COMMON_ENUMS, type ListKind } from '@/constants/choiceLists';
import { enums } from '@/database/tables/listsAndForms';
import { createAsyncAction } from '@/store/asyncAction';
import type { ListValue } from '@/store/recordTypes';
import { groupBy } from '@/utils/objectsAndLists';
import { sortValuesByName } from '@/utils/texts';
import { ListValueManager } from './tableManagers';

/**
 * Lists of choices that only a few forms need. These forms read them from the database, so they are
 * not in the Redux store.
 */
const readByForms: readonly ListKind[] = [
  'SeverityStatus',
  'BreedingSoundnessExamResults',
  'ActivityEstrusDetection',
  'ActivityVaccine',
];

/** Lists of choices that the app copies from the database into the Redux store. */
const GENERAL_ENUM = COMMON_ENUMS.filter((kind) => !readByForms.includes(kind));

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
