/**
 * Time of the last change to the lists in the server's source code. Phones that have synced after
 * this time don't pull these lists again.
 */
export const BUILT_IN_LISTS_CHANGED_ON = '2024-01-15T08:00:00.000Z';
