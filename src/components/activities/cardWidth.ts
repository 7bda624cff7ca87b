import { useTextScale } from '../textScale';
import { space } from '../theme';

/** The longest word in the name of an activity, in any language. */
const WORD = 124;

/** Of a small card with the name of an activity: none of its words is broken. */
export const useActivityCardWidth = () => WORD * useTextScale() + 2 * space.m + 2;
