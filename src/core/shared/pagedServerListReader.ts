import { createWatermarkJustBefore, type Watermark } from '@/database/pullWatermarks';
import type { PageQuery, Timestamps } from '@/services/apiTypes';
import { parseServerTime } from '@/utils/dates';

export type ChangedRecord = Pick<Timestamps, 'id' | 'modifiedOn'>;

/**
 * Browsers allow six parallel requests to a server. The app uses five for reading pages and leaves
 * one free for other requests.
 */
const PARALLEL_REQUESTS = 5;

/**
 * Returns the page that starts within the first `read` records, which were already read, and ends
 * as late as possible. Pages of equal size can't overlap, so the size varies between `size / 2` and
 * `size`.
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
 * Reads a paged list while other users change it. The list is sorted by last change, oldest first: a
 * changed record moves to the end, and the records behind it move up, possibly to a page that was
 * already read. Therefore each page must contain the last record of the page before it. If it does
 * not, reading restarts just before that record's change. Some records are returned twice, but none is
 * missed.
 *
 * `complete` is the time up to which all changes were returned, or `undefined` while this is not
 * known. For servers that sort in another way, it is only known after the last page.
 */
export function createPagedServerListReader<Item extends ChangedRecord>(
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
      // If reading restarts, the result of this request is no longer used. Without this line, its
      // error would be reported as an unhandled rejection.
      items.catch(() => {});
      requested.push({ page, items });
    }
  }

  function restart(from: Watermark | undefined) {
    // Reading restarts from the same time again: more records were changed at that time than fit on
    // one page, so larger pages are needed.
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
    isAscending && !isDescending ? createWatermarkJustBefore(item.modifiedOn) : undefined;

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
    // If the list is sorted by last change, newest first, its first record has the newest change.
    // Records that are changed during the pull are newer and are left to the next pull.
    const newest = isDescending ? first : last;
    const complete = isLast ? newest?.modifiedOn : last && watermarkFor(last)?.text;
    return { items, isLast, complete };
  };
}

/**
 * Returns a positive number if the record `one` was changed after `other`, and a negative number if
 * it was changed before.
 */
function compareChanges(
  { modifiedOn: one }: ChangedRecord,
  { modifiedOn: other }: ChangedRecord,
): number {
  // Timestamps of equal length have the same format, so they can be compared as text. Malformed
  // records have no timestamp.
  if (one?.length === other?.length) return one > other ? 1 : one < other ? -1 : 0;
  return parseServerTime(one).getTime() - parseServerTime(other).getTime();
}

const isSameChange = (one: ChangedRecord, other: ChangedRecord) =>
  one.id === other.id && one.modifiedOn === other.modifiedOn;
