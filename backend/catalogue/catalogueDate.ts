/** When the lists that come with the back end changed last: phones that know them since then need not ask. */
export const CATALOGUE_CHANGED_ON = '2024-01-15T08:00:00.000Z';
