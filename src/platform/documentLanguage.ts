/** Sets the language of the page, so that screen readers pronounce its text correctly. */
export const setDocumentLanguage = (locale: string): void => {
  document.documentElement.lang = locale;
};
