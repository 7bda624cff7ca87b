import { createWatermarkJustBefore, type Watermark } from '@/database/pullWatermarks';
import type { PageQuery, Timestamps } from '@/services/apiTypes';
import { parseServerTime } from '@/utils/parseDates';

/**
 * Browsers allow six parallel requests to a server. The app uses five for reading pages and leaves
 * one free for other requests.
 */
const PARALLEL_REQUESTS = 5;

/**
 * Returns the next page to request after the first `read` records. The page must overlap the
 * records that were already read, and should contain as many new records as possible. Pages of
 * equal size never overlap, so the page size varies between `size / 2` and `size`.
 */
function pageAfter(read: number, size: number): PageQuery {
  let best = { PerPage: read + 1, PageNo: 1 };
  for (let PerPage = size; PerPage > size / 2; PerPage--) {
    const PageNo = Math.max(Math.ceil(read / PerPage), 1);
    if (PageNo * PerPage > best.PageNo * best.PerPage) best = { PerPage, PageNo };
  }
  return best;
}

/**
 * Returns a function that reads the next page of a list on the server, even while other users
 * change the list. The list is sorted by last change, oldest first. When a record is changed, it
 * moves to the end, and the records behind it move forward, possibly to a page that was already
 * read. To notice this, each page must contain the last record of the previous page. If this record
 * is missing, reading restarts just before the time of its last change. So some records are
 * returned twice, but none is missed.
 *
 * `complete` is the time up to which all changes were returned, or `undefined` while this time is
 * not known. If the server sorts the list in another way, the time is known only after the last
 * page.
 */
export function createPagedServerListReader<Item extends Timestamps>(
  request: (page: PageQuery, since: Watermark | undefined) => Promise<Item[]>,
  start: Watermark | undefined,
  size: number,
) {
  let since = start;
  let perPage = size;
  let first: Item | undefined;
  let last: Item | undefined;
  let isAscending = false;
  let isDescending = false;
  let requestedUpTo = 0;
  let requested: { page: PageQuery; items: Promise<Item[]> }[] = [];

  function requestPages(count: number) {
    while (requested.length < count) {
      const page = pageAfter(requestedUpTo, perPage);
      requestedUpTo = page.PageNo * page.PerPage;
      const items = request(page, since);
      // After a restart, nobody waits for this request any more. Without this `catch`, an error of
      // the request would be reported as an unhandled rejection.
      items.catch(() => {});
      requested.push({ page, items });
    }
  }

  function restart(from: Watermark | undefined) {
    // If reading restarts twice from the same time, more records were changed at that time than fit
    // on one page. So the pages must become larger.
    perPage = from?.time === since?.time ? perPage * 2 : size;
    since = from;
    last = undefined;
    requestedUpTo = 0;
    requested = [];
  }

  function detectOrder(items: Item[]) {
    for (let index = 1; index < items.length; index++) {
      const difference = compareChanges(items[index] as Item, items[index - 1] as Item);
      isAscending ||= difference > 0;
      isDescending ||= difference < 0;
    }
  }

  /**
   * Returns the time just before a record's last change, from which reading can restart. Returns
   * `undefined` unless the list is sorted by last change, oldest first.
   */
  const watermarkFor = (item: Item) =>
    item.modifiedOn && isAscending && !isDescending
      ? createWatermarkJustBefore(item.modifiedOn)
      : undefined;

  return async function next(): Promise<{ items: Item[]; isLast: boolean; complete?: string }> {
    requestPages(1);
    const { page, items: response } = requested.shift() as (typeof requested)[number];
    const items = await response;
    const expected = last;
    if (expected && !items.some((item) => isSameChange(item, expected))) {
      restart(watermarkFor(expected) ?? start);
      return next();
    }
    detectOrder(items);
    const isLast = items.length < page.PerPage;
    first ??= items[0];
    last = items.at(-1);
    if (!isLast) requestPages(PARALLEL_REQUESTS);
    // If the server sorts the list by last change, newest first, the first record has the newest
    // change. Records that are changed while the list is read are fetched by the next pull.
    const newest = isDescending ? first : last;
    const complete = isLast
      ? newest?.modifiedOn || newest?.createdOn
      : last && watermarkFor(last)?.text;
    return { items, isLast, complete };
  };
}

/**
 * Returns a positive number if the first record was changed after the second record, and a negative
 * number if it was changed before.
 */
function compareChanges(
  { modifiedOn: one }: Timestamps,
  { modifiedOn: other }: Timestamps,
): number {
  // Timestamps of equal length have the same format, so they can be compared as text. Records that
  // were never changed may have no timestamp.
  if (one && one.length === other?.length) return one > other ? 1 : one < other ? -1 : 0;
  return parseServerTime(one).getTime() - parseServerTime(other).getTime();
}

const isSameChange = (one: Timestamps, other: Timestamps) =>
  one.id === other.id && one.modifiedOn === other.modifiedOn;
