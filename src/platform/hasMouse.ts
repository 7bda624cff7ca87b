/**
 * True if the user has a mouse. The app then shows scrollbars below rows that scroll sideways,
 * because a mouse can't swipe, and lets the user type at once in a search field that was cleared.
 */
export const hasMouse: boolean = matchMedia('(pointer: fine)').matches;
