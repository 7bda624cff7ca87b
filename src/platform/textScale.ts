/**
 * Factor by which the user has enlarged text. Browsers apply this setting to the root font size.
 */
export const textScale =
  typeof document === 'undefined'
    ? 1
    : Number.parseFloat(getComputedStyle(document.documentElement).fontSize) / 16 || 1;
