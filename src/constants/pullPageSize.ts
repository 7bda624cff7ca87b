/** Number of records that the app requests at a time when it loads changes from the server. */
export const ITEM_PER_PAGE = 200;
