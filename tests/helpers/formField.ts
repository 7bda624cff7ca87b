import type { FormField } from '@/database/tables/jsonTypes';

/** Returns a field of a form definition with default properties. `overrides` replaces some of them. */
export const formField = (
  dataKey: string,
  fieldTypeId: number,
  overrides: Partial<FormField> = {},
): FormField => ({
  dataKey,
  name: dataKey,
  placeholder: '',
  fieldTypeId,
  rules: [],
  selectionValues: [],
  groupOrder: 1,
  sortOrder: 1,
  ...overrides,
});
