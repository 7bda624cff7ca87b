/**
 * Returns whether a value counts as missing: undefined, null, false, 0, NaN, an empty or blank
 * text, or a list without content. An object or the text "0" never counts as missing.
 */
export const stringIsEmpty = (value: unknown) => !value || String(value).trim() === '';
