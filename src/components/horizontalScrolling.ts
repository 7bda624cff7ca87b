/**
 * Properties of a row that scrolls sideways. An iPhone scrolls a page to its top when the user taps
 * the status bar, but only if no other scroll view on the screen has `scrollsToTop`.
 */
export const horizontalScrolling = { horizontal: true, scrollsToTop: false } as const;
