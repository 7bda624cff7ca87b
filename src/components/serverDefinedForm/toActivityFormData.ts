import type { FormEntry, FormField } from '@/database/tables/jsonColumnContents';
import { getItemIdForForm, isItemWithId, type ListItemKey } from '../fields/listItemIdsAndNames';
import type { FormValues } from './fieldRules';
import { inputKindOf } from './inputsByFieldTypeAndForm';
import type { ParsedForm } from './parseFormDefinition';

/**
 * Converts the amount that the user has typed to a number. An empty text becomes 0 in a field for
 * whole numbers, and null in a field for decimals.
 */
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
  // The user may have added the selected value on this device, where it first had only a local id.
  // If a sync has given it a server id afterwards, the server id is stored.
  const currentKey = (key: unknown) => {
    const option = selectionValues.find((candidate) => isItemWithId(candidate, key));
    return option ? getItemIdForForm(option) : key;
  };
  return input === 'selectMany' && Array.isArray(value)
    ? { dataKey, dataValues: value.map(currentKey) }
    : { dataKey, dataValue: currentKey(value) };
}

/**
 * Returns two entries for a list field: the ids of the selected values, and their names for the
 * activity history. Returns undefined if the field accepts only one value and the list no longer
 * contains it.
 */
function toEntriesWithNames(field: FormField, value: unknown): FormEntry[] | undefined {
  const { dataKey, entityType, selectionValues } = field;
  const keys = [value].flat() as ListItemKey[];
  const chosen = selectionValues.filter((option) => keys.some((key) => isItemWithId(option, key)));
  if (Array.isArray(value)) {
    return [
      { dataKey, dataValues: chosen.map(getItemIdForForm) },
      { dataKey: `${dataKey}Name`, dataValues: chosen.map(({ name }) => name) },
    ];
  }
  const [option] = chosen;
  return (
    option && [
      { dataKey, dataValue: getItemIdForForm(option) },
      { dataKey: `${entityType ?? dataKey}Name`, dataValue: option.name },
    ]
  );
}

const hasNameEntry = (dataKey: string) =>
  dataKey.endsWith('Id') || dataKey === 'ActivityBehaviorsIndicatingHeat';

/**
 * Converts the values of a form to the entries that the app stores and sends to the server. There
 * is an entry for each field, also for hidden ones, in the order of the form definition. For the
 * fields in `keysWithNames`, another entry contains the names of the selected values.
 */
export function toActivityFormData(
  { fields, firstGroupKeys }: ParsedForm,
  values: FormValues,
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
