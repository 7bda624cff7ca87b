/** Does nothing, because the screen reader of a phone uses the language of the phone. */
export const setDocumentLanguage = (_locale: string): void => {};
