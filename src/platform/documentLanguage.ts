/**
 * Tells the browser in which language the app's texts are, so that screen readers pronounce them
 * correctly.
 */
export const setDocumentLanguage = (locale: string): void => {
  document.documentElement.lang = locale;
};
