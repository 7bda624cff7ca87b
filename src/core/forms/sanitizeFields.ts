import type { FormField } from '@/database/tables/jsonTypes';

/** What is no list counts as an empty one, and what is no record as absent. */
const records = <Item>(list: readonly Item[] | null | undefined): Item[] =>
  Array.isArray(list) ? list.filter((one) => one && typeof one === 'object') : [];

const text = (value: unknown) => (typeof value === 'string' ? value : '');

/**
 * Definitions come from outside: whatever is missing or damaged in one, the rest of the form can be
 * filled. Of two fields with one key the first holds.
 */
export function sanitizeFields(groups: FormField[][] | null | undefined): FormField[][] {
  const seen = new Set<string>();
  return records(groups).map((group) =>
    records(group)
      .filter(({ dataKey }) => text(dataKey) && !seen.has(dataKey) && seen.add(dataKey))
      .map((field) => ({
        ...field,
        name: text(field.name),
        placeholder: text(field.placeholder),
        rules: records(field.rules).filter(({ name }) => text(name)),
        visibilityRules: field.visibilityRules && records(field.visibilityRules),
        selectionValues: records(field.selectionValues),
      })),
  );
}
