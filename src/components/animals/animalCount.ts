import type { Translate } from '@/localization/translationKey';
import { phrase } from '../capitals';

/** "0 Animal", "1 Animal", "3 Animals" */
export function animalCount(t: Translate, count: number) {
  if (count === 0) return t('ZERO_ANIMAL_COUNT');
  return count === 1 ? phrase(1, t('ANIMAL')) : t('ANIMALS_COUNT').replace('$', String(count));
}
