import { fillPlaceholders } from '@/localization/fillPlaceholders';
import type { Translate } from '@/localization/translationKey';
import { joinTexts } from '../capitalization';

/** Returns a number of animals as text: "0 Animals", "1 Animal", "3 Animals". */
export const animalCountText = (t: Translate, count: number) =>
  count === 1 ? joinTexts(1, t('ANIMAL')) : fillPlaceholders(t('ANIMALS_COUNT'), count);
