/*
 * Builds the ownership choices with the caller's translate function.
 */
import { toChoices } from '@/localization/translateChoices';
import type { Translate } from '@/localization/translationKey';

/**
 * The ids must match `ownerShipIds`: 1 purchased, 2 raised.
 */
export const OWNERSHIP_OPTION = (t: Translate) => toChoices(t, [1, 'PURCHASE'], [2, 'RAISED']);
