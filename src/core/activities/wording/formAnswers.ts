import type { FormEntry, FormField } from '@/database/tables/jsonTypes';
import { type Translate, toTranslationKey } from '@/localization/translationKey';
import type { FormDefinition, ListValue } from '@/store/rows';
import { formatDate, getSplitedDateTime, parseServerTime } from '@/utils/dates';
import { formatMeasure, formatMoney } from '@/utils/numbers';
import type { Units } from '../../animals/animalCardLines';
import { getFieldUnit } from '../../forms/formUnit';
import { sanitizeFields } from '../../forms/sanitizeFields';

// A filled form as it is read.

const DATE = 6;
const DATE_TIME = 18;
/** Numbers, decimals, and the results of formulas, which may be texts. */
const FIGURES = [4, 5, 19];

/** Told elsewhere, or nothing to be read. */
const untold = [
  'Notes',
  'PromotionTypeId',
  'RelatedToUdder',
  'ActivityAttachmentIds',
  'ActivityCreatedOn',
];

/** Days that older records hold beside their form. */
const earlierDates = ['TreatmentDate', 'CastrationDate'];

const nameOf = (field: FormField, lists: readonly ListValue[], value: unknown) => {
  const id = String((value as { id?: unknown } | null)?.id ?? value);
  const listed = lists.find(
    (one) => one.entityType === field.entityType && (one.id === id || String(one.sv_id) === id),
  );
  return (listed ?? field.selectionValues?.find((option) => String(option.id) === id))?.name;
};

const isDay = (value: unknown): value is string =>
  typeof value === 'string' && /^\d{4}-\d\d-\d\d(T|$)/.test(value);

/** What was typed for all of them: of 10 each of three has 3.333, and those would make 9.999. */
function together(share: number, count: number): number {
  const sum = share * count;
  const short = Number(sum.toFixed(2));
  return Math.abs(sum - short) <= count * 0.0005 ? short : Number(sum.toFixed(3));
}

/** The values that a form's answers name by their ids. */
export const listsInForm = ({ forms }: Pick<FormDefinition, 'forms'>) =>
  sanitizeFields(forms)
    .flat()
    .flatMap(({ entityType }) => entityType ?? []);

/** Each answer with the label of its field; on several animals together what is each one's share. */
export function labelledAnswers(
  entries: readonly FormEntry[],
  { forms }: Pick<FormDefinition, 'forms'>,
  { t, units, count, lists }: { t: Translate; units: Units; count: number; lists: ListValue[] },
) {
  const fields = new Map(
    sanitizeFields(forms)
      .flat()
      .map((field) => [field.dataKey, field]),
  );

  function written(value: unknown, field?: FormField): string | undefined {
    if (value === null || value === undefined || value === '') return undefined;
    if (field?.fieldTypeId === DATE_TIME && isDay(value))
      return getSplitedDateTime(parseServerTime(value));
    if (field?.fieldTypeId === DATE || isDay(value)) return formatDate(value as string);
    if (!field) return String(value);
    if (field.entityType || field.selectionValues?.length) {
      const names = [value].flat().map((one) => nameOf(field, lists, one));
      return names.filter(Boolean).join(', ');
    }
    const figure = Number(value);
    if (!FIGURES.includes(field.fieldTypeId) || Number.isNaN(figure)) return String(value);
    const shared = field.rules?.some(({ name }) => name === 'isAverageField');
    const amount = shared ? together(figure, count) : Number(figure.toFixed(3));
    const unit = getFieldUnit(field, units, t);
    if (field.dataKey !== 'Cost') return formatMeasure(amount, unit);
    return figure > 0 ? formatMoney(amount, unit) : undefined;
  }

  const told = new Map<string, { label: string; value?: string }>();
  for (const { dataKey, dataValue, dataValues } of entries) {
    const field = fields.get(dataKey);
    if (untold.includes(dataKey) || !(field || earlierDates.includes(dataKey))) continue;
    const label = t(toTranslationKey(field?.name || dataKey));
    told.set(dataKey, { label, value: written(dataValue ?? dataValues, field) });
  }
  return [...told.values()];
}
