/**
 * Date of the last change to the lists that are part of the server. Phones pull them again only
 * after it.
 */
export const CATALOGUE_CHANGED_ON = '2024-01-15T08:00:00.000Z';
