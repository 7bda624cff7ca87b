import { type Translate, toTranslationKey } from '@/localization/translationKey';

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
