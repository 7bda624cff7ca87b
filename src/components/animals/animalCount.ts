import type { Translate } from '@/localization/translationKey';
import { phrase } from '../capitals';

/** "0 Animals", "1 Animal", "3 Animals" */
export const animalCount = (t: Translate, count: number) =>
  count === 1 ? phrase(1, t('ANIMAL')) : t('ANIMALS_COUNT').replace('$', String(count));
