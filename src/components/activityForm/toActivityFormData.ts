import type { FormEntry, FormField } from '@/database/tables/jsonTypes';
import { isListItem, type ListKey, listItemKey } from '../fields/listItem';
import { inputKindOf } from './fieldTypes';
import type { ParsedForm } from './parseFormDefinition';
import type { Values } from './rules';

/** Converts a typed amount to a number. A cleared whole number becomes 0, a cleared decimal becomes null. */
function toNumber(value: unknown, isDecimal: boolean): number | null {
  if (value == null || (isDecimal && (value === '' || value === 0))) return null;
  const amount = Number(value);
  return Number.isFinite(amount) ? amount : null;
}

function toEntry(field: FormField, value: unknown): FormEntry {
  const { dataKey, allowAddMore, selectionValues } = field;
  const input = inputKindOf(field);
  if (input === 'number' || input === 'decimal')
    return { dataKey, dataValue: toNumber(value, input === 'decimal') };
  if (value instanceof Date) return { dataKey, dataValue: value.toISOString() };
  if (!allowAddMore) return { dataKey, dataValue: value };
  // A value that was added on this device may have received its server id since the user selected it.
  const currentKey = (key: unknown) => {
    const option = selectionValues.find((candidate) => isListItem(candidate, key));
    return option ? listItemKey(option) : key;
  };
  return input === 'selectMany' && Array.isArray(value)
    ? { dataKey, dataValues: value.map(currentKey) }
    : { dataKey, dataValue: currentKey(value) };
}

/**
 * Returns one entry with the selected ids and one with their names, which the activity history shows.
 * Returns undefined if the list no longer contains the selected value.
 */
function toEntriesWithNames(field: FormField, value: unknown): FormEntry[] | undefined {
  const { dataKey, entityType, selectionValues } = field;
  const keys = [value].flat() as ListKey[];
  const chosen = selectionValues.filter((option) => keys.some((key) => isListItem(option, key)));
  if (Array.isArray(value)) {
    return [
      { dataKey, dataValues: chosen.map(listItemKey) },
      { dataKey: `${dataKey}Name`, dataValues: chosen.map(({ name }) => name) },
    ];
  }
  const [option] = chosen;
  return (
    option && [
      { dataKey, dataValue: listItemKey(option) },
      { dataKey: `${entityType ?? dataKey}Name`, dataValue: option.name },
    ]
  );
}

const hasNameEntry = (dataKey: string) =>
  dataKey.endsWith('Id') || dataKey === 'ActivityBehaviorsIndicatingHeat';

/**
 * Converts the values of a form to the entries that are stored and sent. There is an entry for each field,
 * also for hidden ones, in the order of the definition. For the fields in `keysWithNames`, another entry
 * contains the names of the selected values.
 */
export function toActivityFormData(
  { fields, firstGroupKeys }: ParsedForm,
  values: Values,
  keysWithNames: ReadonlySet<string>,
): FormEntry[] {
  const withoutName = fields.filter(
    ({ dataKey }) =>
      values[dataKey] == null && firstGroupKeys.has(dataKey) && hasNameEntry(dataKey),
  );
  return [
    ...fields.flatMap((field) => {
      const value = values[field.dataKey] ?? null;
      return (
        (keysWithNames.has(field.dataKey) && toEntriesWithNames(field, value)) || [
          toEntry(field, value),
        ]
      );
    }),
    ...withoutName.map(({ dataKey }) => ({ dataKey: `${dataKey}Name`, dataValue: '' })),
  ];
}
