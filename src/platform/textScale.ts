/** How much larger than usual the user has asked text to be; the browser keeps this in its root font size. */
export const textScale =
  typeof document === 'undefined'
    ? 1
    : Number.parseFloat(getComputedStyle(document.documentElement).fontSize) / 16 || 1;
