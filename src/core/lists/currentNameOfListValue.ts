import type { ListValue } from '@/store/recordTypes';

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
