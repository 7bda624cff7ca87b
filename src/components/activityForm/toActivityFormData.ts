import type { FormEntry, FormField } from '@/database/tables/jsonTypes';
import { isListItem, type ListKey, listItemKey } from '../fields/listItem';
import { inputKindOf } from './fieldTypes';
import type { ParsedForm } from './parseFormDefinition';
import type { Values } from './rules';

/** A cleared number is stored as 0, a cleared decimal as none. */
function amountIn(value: unknown, isDecimal: boolean): number | null {
  if (value == null || (isDecimal && (value === '' || value === 0))) return null;
  const amount = Number(value);
  return Number.isFinite(amount) ? amount : null;
}

function answerOf(field: FormField, value: unknown): FormEntry {
  const { dataKey, allowAddMore, selectionValues } = field;
  const input = inputKindOf(field);
  if (input === 'number' || input === 'decimal')
    return { dataKey, dataValue: amountIn(value, input === 'decimal') };
  if (value instanceof Date) return { dataKey, dataValue: value.toISOString() };
  if (!allowAddMore) return { dataKey, dataValue: value };
  // What was added here may have got its number in the meantime.
  const current = (key: unknown) => {
    const option = selectionValues.find((one) => isListItem(one, key));
    return option ? listItemKey(option) : key;
  };
  return input === 'selectMany' && Array.isArray(value)
    ? { dataKey, dataValues: value.map(current) }
    : { dataKey, dataValue: current(value) };
}

/** The chosen ids with their names, which histories show; nothing for what the list does not hold. */
function namedAnswerOf(field: FormField, value: unknown): FormEntry[] | undefined {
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

const mayBeNamed = (dataKey: string) =>
  dataKey.endsWith('Id') || dataKey === 'ActivityBehaviorsIndicatingHeat';

/**
 * The filled form as it is stored and sent: an answer for each field, asked or not, in the order of
 * the definition. Those in `named` are followed by the names of what was chosen.
 */
export function toActivityFormData(
  { fields, leading }: ParsedForm,
  values: Values,
  named: ReadonlySet<string>,
): FormEntry[] {
  const unnamed = fields.filter(
    ({ dataKey }) => values[dataKey] == null && leading.has(dataKey) && mayBeNamed(dataKey),
  );
  return [
    ...fields.flatMap((field) => {
      const value = values[field.dataKey] ?? null;
      return (named.has(field.dataKey) && namedAnswerOf(field, value)) || [answerOf(field, value)];
    }),
    ...unnamed.map(({ dataKey }) => ({ dataKey: `${dataKey}Name`, dataValue: '' })),
  ];
}
