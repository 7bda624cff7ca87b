import { serverKey, type Translate } from '@/localization/translationKey';

const WEIGHT = /^(lbs?|kgs?)$/i;

/** The unit that a form names beside a figure: the ranch's own for a weight, another in words that people read. */
export const formUnit = (unit: string | undefined, ownWeight: string, t: Translate) =>
  unit && (WEIGHT.test(unit) ? ownWeight || unit : t(serverKey(unit)));
