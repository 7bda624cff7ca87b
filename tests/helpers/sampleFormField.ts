import type { FormField } from '@/database/tables/jsonColumnContents';

/**
 * Returns a field of a form definition with default properties. `overrides` replaces some of them.
 */
export const createSampleFormField = (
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
