/**
 * True if the user has a mouse. The app then shows scrollbars below rows that scroll sideways,
 * because a mouse can't swipe.
 */
export const hasMouse: boolean = matchMedia('(pointer: fine)').matches;
