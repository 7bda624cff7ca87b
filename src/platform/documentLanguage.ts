/** Tells the browser which language the page is in, so that it is read aloud in it. */
export const setDocumentLanguage = (locale: string): void => {
  document.documentElement.lang = locale;
};
