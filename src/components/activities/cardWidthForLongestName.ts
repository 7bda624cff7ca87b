import { spacing } from '../theme';
import { useTextScale } from '../userTextSize';

/** Width in points of the longest word that occurs in the name of an activity, in any language. */
const LONGEST_WORD = 124;

/** Returns the width that a card needs to show the name of any activity without breaking a word. */
export const useCardWidthForLongestName = () => LONGEST_WORD * useTextScale() + 2 * spacing.m + 2;
