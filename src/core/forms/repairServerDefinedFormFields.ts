import type { FormField } from '@/database/tables/jsonColumnContents';

/**
 * Returns the objects that a list contains. A value that is not a list is treated as an empty list.
 */
const objectsIn = <Item>(list: readonly Item[] | null | undefined): Item[] =>
  Array.isArray(list) ? list.filter((one) => one && typeof one === 'object') : [];

const textOrEmpty = (value: unknown) => (typeof value === 'string' ? value : '');

/**
 * Repairs the fields of a form that the server defines, so that a malformed field does not break
 * the whole form. Removes fields without a key or with the key of an earlier field, and adds
 * missing texts and lists.
 */
export function repairServerDefinedFormFields(
  groups: FormField[][] | null | undefined,
): FormField[][] {
  const usedKeys = new Set<string>();
  return objectsIn(groups).map((group) =>
    objectsIn(group)
      .filter(
        ({ dataKey }) => textOrEmpty(dataKey) && !usedKeys.has(dataKey) && usedKeys.add(dataKey),
      )
      .map((field) => ({
        ...field,
        name: textOrEmpty(field.name),
        placeholder: textOrEmpty(field.placeholder),
        rules: objectsIn(field.rules).filter(({ name }) => textOrEmpty(name)),
        visibilityRules: field.visibilityRules && objectsIn(field.visibilityRules),
        selectionValues: objectsIn(field.selectionValues),
      })),
  );
}
