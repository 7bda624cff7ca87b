import { type Translate, toTranslationKey } from '@/localization/translationKey';

const WEIGHT = /^(lbs?|kgs?)$/i;

interface Figure {
  dataKey: string;
  unit?: string;
}

type Own = Partial<Record<'WeightUnit' | 'CurrencyUnit', string>>;

/** The unit of a form's figure: the ranch's own for money and weights, another in words that people read. */
export function getFieldUnit({ dataKey, unit }: Figure, own: Own, t: Translate) {
  if (dataKey === 'Cost') return unit || own.CurrencyUnit;
  return unit && (WEIGHT.test(unit) ? own.WeightUnit || unit : t(toTranslationKey(unit)));
}
