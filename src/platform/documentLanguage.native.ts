/** Phones read everything in the language that they are set to. */
export const setDocumentLanguage = (_locale: string): void => {};
