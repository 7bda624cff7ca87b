/**
 * The one test for a missing value: nothing, false, 0, not a number, a text or list without content.
 * A record is never empty, nor is the text "0".
 */
export const stringIsEmpty = (value: unknown) => !value || String(value).trim() === '';

/** `MilkYield` becomes `Milk Yield`. */
export const separateStringIntoCamelCase = (text: string) =>
  text.replace(/([a-z])([A-Z])/g, '$1 $2');

/** A picture's own name, without the folders before it. */
export const getMediaRelativePath = (path: string | null | undefined) =>
  path?.slice(path.lastIndexOf('/') + 1) ?? '';

/** Cut to `max` characters, never after a blank. */
export function renderLimitedText<Text extends string | null | undefined>(text: Text, max: number) {
  if (!text || text.length <= max) return text;
  return `${text.slice(0, text[max - 1] === ' ' ? max - 1 : max)}...`;
}

export const truncateId = (text: string | null | undefined) =>
  text && text.length > 4 ? `${text.slice(0, 4)}...` : (text ?? '');

/** As it stands in an alphabet: "Épervier" with the "e". */
const alphabetical = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();

/** By name, whatever the capitals and accents, in a list of its own. */
export const sortValuesByName = <Value extends { name: string | null }>(list: readonly Value[]) =>
  list
    .map((value) => ({ value, name: alphabetical(value.name ?? '') }))
    .sort((a, b) => {
      if (a.name === b.name) return 0;
      return a.name < b.name ? -1 : 1;
    })
    .map(({ value }) => value);
