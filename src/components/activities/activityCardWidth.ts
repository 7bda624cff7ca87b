import { useTextScale } from '../textScale';
import { spacing } from '../theme';

/** Width in points of the longest word that occurs in the name of an activity, in any language. */
const LONGEST_WORD = 124;

/** Returns the width that a card needs to show the name of any activity without breaking a word. */
export const useActivityCardWidth = () => LONGEST_WORD * useTextScale() + 2 * spacing.m + 2;
