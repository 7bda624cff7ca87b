/** Phones read everything in the language that they are set to. */
export const tellLanguage = (_locale: string): void => {};
