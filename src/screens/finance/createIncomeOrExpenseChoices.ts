import { toChoices } from '@/localization/translateChoices';
import type { Translate } from '@/localization/translationKey';

export const FINANCE_TYPES_TRANSLATION = (t: Translate) =>
  toChoices(t, [1, 'INCOME'], [2, 'EXPENSE']);
