/** Does nothing, because phones read text aloud in the language of the system. */
export const setDocumentLanguage = (_locale: string): void => {};
