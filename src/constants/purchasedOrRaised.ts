import { toChoices } from '@/localization/translateChoices';
import type { Translate } from '@/localization/translationKey';

export const ownerShipIds = { Purchased: 1, Raised: 2 } as const;

export const OWNERSHIP_OPTION = (t: Translate) => toChoices(t, [1, 'PURCHASE'], [2, 'RAISED']);
