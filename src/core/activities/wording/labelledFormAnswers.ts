import type { FormEntry, FormField } from '@/database/tables/jsonColumnContents';
import { type Translate, toTranslationKey } from '@/localization/translationKey';
import type { FormDefinition, ListValue } from '@/store/recordTypes';
import { formatDate, getSplitedDateTime } from '@/utils/formatDates';
import { formatMeasure, formatMoney } from '@/utils/numbers';
import { parseServerTime } from '@/utils/parseDates';
import type { WeightAndCurrencyUnits } from '../../animals/animalCardLines';
import { getFieldUnit, repairServerDefinedFormFields } from '../../forms/formFields';

const DATE = 6;
const DATE_TIME = 18;
/**
 * Types of form fields that contain numbers, decimals or formulas. The result of a formula can also
 * be text.
 */
const NUMBER_TYPES = [4, 5, 19];

/**
 * Form fields that the details of an activity leave out, because they are shown elsewhere or users
 * can't read their values.
 */
const hiddenFields = [
  'Notes',
  'PromotionTypeId',
  'RelatedToUdder',
  'ActivityAttachmentIds',
  'ActivityCreatedOn',
];

/** Date fields that older activities have, although their forms do not contain these fields. */
const oldDateFields = ['TreatmentDate', 'CastrationDate'];

const findOptionName = (field: FormField, lists: readonly ListValue[], value: unknown) => {
  const id = String((value as { id?: unknown } | null)?.id ?? value);
  const listed = lists.find(
    (one) => one.entityType === field.entityType && (one.id === id || String(one.sv_id) === id),
  );
  return (listed ?? field.selectionValues?.find((option) => String(option.id) === id))?.name;
};

const isDateText = (value: unknown): value is string =>
  typeof value === 'string' && /^\d{4}-\d\d-\d\d(T|$)/.test(value);

/**
 * Returns the total that a user has entered for several animals. Only the rounded share of each
 * animal is stored: three shares of 3.333 result in 10, not in 9.999.
 */
function totalOfShares(share: number, count: number): number {
  const sum = share * count;
  const rounded = Number(sum.toFixed(2));
  return Math.abs(sum - rounded) <= count * 0.0005 ? rounded : Number(sum.toFixed(3));
}

/** Returns the names of the lists from which the user can choose values in the form. */
export const getNamesOfListsInForm = ({ forms }: Pick<FormDefinition, 'forms'>) =>
  repairServerDefinedFormFields(forms)
    .flat()
    .flatMap(({ entityType }) => entityType ?? []);

/**
 * Returns the values of a form with the labels of their fields. A value that is stored as the share
 * of each animal is returned as the total of all animals.
 */
export function getLabelledFormAnswers(
  entries: readonly FormEntry[],
  { forms }: Pick<FormDefinition, 'forms'>,
  {
    t,
    units,
    count,
    lists,
  }: { t: Translate; units: WeightAndCurrencyUnits; count: number; lists: ListValue[] },
) {
  const fields = new Map(
    repairServerDefinedFormFields(forms)
      .flat()
      .map((field) => [field.dataKey, field]),
  );

  const valuesByKey = new Map(
    entries.map(({ dataKey, dataValue, dataValues }) => [dataKey, dataValue ?? dataValues]),
  );
  /**
   * Returns the names that were stored with the selected options. They are needed for options that
   * the server has removed from the form since then.
   */
  const getStoredNames = ({ dataKey, entityType }: FormField) =>
    [valuesByKey.get(`${dataKey}Name`) ?? valuesByKey.get(`${entityType}Name`)].flat();

  function formatValue(value: unknown, field?: FormField): string | undefined {
    if (value === null || value === undefined || value === '') return undefined;
    if (field?.fieldTypeId === DATE_TIME && isDateText(value))
      return getSplitedDateTime(parseServerTime(value));
    if (field?.fieldTypeId === DATE || isDateText(value)) return formatDate(value as string);
    if (!field) return String(value);
    if (field.entityType || field.selectionValues?.length) {
      const storedNames = getStoredNames(field);
      const names = [value]
        .flat()
        .map((one, index) => findOptionName(field, lists, one) ?? storedNames[index]);
      return names.filter(Boolean).join(', ');
    }
    const number = Number(value);
    if (!NUMBER_TYPES.includes(field.fieldTypeId) || Number.isNaN(number)) return String(value);
    const isShare = field.rules?.some(({ name }) => name === 'isAverageField');
    const amount = isShare ? totalOfShares(number, count) : Number(number.toFixed(3));
    const unit = getFieldUnit(field, units, t);
    if (field.dataKey !== 'Cost') return formatMeasure(amount, unit);
    return number > 0 ? formatMoney(amount, unit) : undefined;
  }

  const facts = new Map<string, { label: string; value?: string }>();
  for (const { dataKey, dataValue, dataValues } of entries) {
    const field = fields.get(dataKey);
    if (hiddenFields.includes(dataKey) || !(field || oldDateFields.includes(dataKey))) continue;
    const label = t(toTranslationKey(field?.name || dataKey));
    facts.set(dataKey, { label, value: formatValue(dataValue ?? dataValues, field) });
  }
  return [...facts.values()];
}
