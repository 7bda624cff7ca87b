import type { FormField } from '@/database/tables/jsonColumnContents';
import { type Translate, toTranslationKey } from '@/localization/translationKey';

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

const WEIGHT = /^(lbs?|kgs?)$/i;

interface NumberField {
  dataKey: string;
  unit?: string;
}

type RanchUnits = Partial<Record<'WeightUnit' | 'CurrencyUnit', string>>;

/**
 * Returns the unit of a number field in a form. Weights have the ranch's unit of weight. Costs have
 * the ranch's currency, unless the form contains a unit. Other fields have the unit that the form
 * contains.
 */
export function getFieldUnit({ dataKey, unit }: NumberField, ranchUnits: RanchUnits, t: Translate) {
  if (dataKey === 'Cost') return unit || ranchUnits.CurrencyUnit;
  return unit && (WEIGHT.test(unit) ? ranchUnits.WeightUnit || unit : t(toTranslationKey(unit)));
}
