/**
 * True if the user has a mouse. Rows that scroll sideways then need a scrollbar, because a mouse
 * can't swipe.
 */
export const hasMouse: boolean = matchMedia('(pointer: fine)').matches;
