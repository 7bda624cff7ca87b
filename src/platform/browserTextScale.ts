/**
 * Factor by which the user has enlarged text in the settings of the browser. The browser applies
 * this setting only to the font size of the page's root element.
 */
export const browserTextScale =
  typeof document === 'undefined'
    ? 1
    : Number.parseFloat(getComputedStyle(document.documentElement).fontSize) / 16 || 1;
