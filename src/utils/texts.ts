/**
 * Returns whether a value counts as missing: undefined, null, false, 0, NaN, an empty or blank
 * text, or a list without content. An object or the text "0" never counts as missing.
 */
export const stringIsEmpty = (value: unknown) => !value || String(value).trim() === '';

/** Shortens a text to at most `max` characters and adds "..." if something is missing. */
export function renderLimitedText<Text extends string | null | undefined>(text: Text, max: number) {
  if (!text || text.length <= max) return text;
  return `${text.slice(0, text[max - 1] === ' ' ? max - 1 : max)}...`;
}

export const truncateId = (text: string | null | undefined) =>
  text && text.length > 4 ? `${text.slice(0, 4)}...` : (text ?? '');

/**
 * Converts a text for alphabetical sorting to lower case and removes the accents, so that
 * "Épervier" is sorted under "e".
 */
const toSortKey = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();

/**
 * Returns a new list, sorted by the names of its items. Capital letters and accents do not affect
 * the order.
 */
export const sortValuesByName = <Value extends { name: string | null }>(list: readonly Value[]) =>
  list
    .map((value) => ({ value, name: toSortKey(value.name ?? '') }))
    .sort((a, b) => {
      if (a.name === b.name) return 0;
      return a.name < b.name ? -1 : 1;
    })
    .map(({ value }) => value);

export const isInteger = (text: unknown) => typeof text === 'string' && /^-?\d+$/.test(text.trim());

/** Inserts spaces between the words of a name: `MilkYield` becomes `Milk Yield`. */
export const separateStringIntoCamelCase = (text: string) =>
  text.replace(/([a-z])([A-Z])/g, '$1 $2');

/** Returns the file name of a picture without the folders before it. */
export const getMediaRelativePath = (path: string | null | undefined) =>
  path?.slice(path.lastIndexOf('/') + 1) ?? '';

/** Parses a JSON text. Returns `fallback` if the text is missing or invalid. */
export function parseJsonOr<Value>(text: string | null | undefined, fallback: Value): Value {
  if (!text) return fallback;
  try {
    return JSON.parse(text);
  } catch (error) {
    console.warn('A stored text is not valid JSON', error);
    return fallback;
  }
}

/** Compares two names, ignoring case and surrounding spaces. */
export const isSameName = (one: string | null | undefined, other: string) =>
  one?.trim().toLowerCase() === other.trim().toLowerCase();
