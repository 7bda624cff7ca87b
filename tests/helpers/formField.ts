import type { FormField } from '@/database/tables/jsonTypes';

/** A field of a form definition with as little as a field can have. */
export const formField = (
  dataKey: string,
  fieldTypeId: number,
  more: Partial<FormField> = {},
): FormField => ({
  dataKey,
  name: dataKey,
  placeholder: '',
  fieldTypeId,
  rules: [],
  selectionValues: [],
  groupOrder: 1,
  sortOrder: 1,
  ...more,
});
