import { type Watermark, watermarkBefore } from '@/database/watermarks';
import type { PageQuery, Timestamps } from '@/services/apiTypes';
import { parseServerTime } from '@/utils/dates';

export type ChangedRecord = Pick<Timestamps, 'id' | 'modifiedOn'>;

/**
 * Requests under way together: on a weak line the way costs more than what is carried. A browser has
 * six; one stays free for what people do meanwhile.
 */
const AT_ONCE = 5;

/**
 * The page that begins within the first `known` records and reaches furthest. Pages of one size never
 * overlap, so each is a little smaller than the one before.
 */
function pageAfter(known: number, size: number): PageQuery {
  let best = { PerPage: known + 1, PageNo: 1 };
  for (let PerPage = size; PerPage > size / 2; PerPage--) {
    const PageNo = Math.max(Math.ceil(known / PerPage), 1);
    if (PageNo * PerPage > best.PageNo * best.PerPage) best = { PerPage, PageNo };
  }
  return best;
}

/**
 * Turns the pages of a list while others work. Where the oldest change comes first, a record that
 * changes moves to the list's end and the next ones move up, into pages that were read already. So
 * each page has to hold the record with which the one before ended; if it is not there, reading goes on
 * from just before that record's last change. Some records come twice, none is missed.
 *
 * Each page tells up to which change nothing is missing by then. Where the back end keeps to another
 * order that is known only at the end.
 */
export function createPageReader<Item extends ChangedRecord>(
  ask: (page: PageQuery, since: Watermark | undefined) => Promise<Item[]>,
  start: Watermark | undefined,
  size: number,
) {
  let since = start;
  let perPage = size;
  let first: Item | undefined;
  let last: Item | undefined;
  let hasRisen = false;
  let hasFallen = false;
  let reach = 0;
  let coming: { page: PageQuery; items: Promise<Item[]> }[] = [];

  function request(count: number) {
    while (coming.length < count) {
      const page = pageAfter(reach, perPage);
      reach = page.PageNo * page.PerPage;
      const items = ask(page, since);
      // Nobody may wait for it any more when it fails.
      items.catch(() => {});
      coming.push({ page, items });
    }
  }

  function startAgain(from: Watermark | undefined) {
    // Records of one moment that are torn apart time and again fit into a larger page.
    perPage = from?.time === since?.time ? perPage * 2 : size;
    since = from;
    last = undefined;
    reach = 0;
    coming = [];
  }

  function watchOrder(items: Item[]) {
    for (let at = 1; at < items.length; at++) {
      const step = later(items[at] as Item, items[at - 1] as Item);
      hasRisen ||= step > 0;
      hasFallen ||= step < 0;
    }
  }

  /** All of one moment may be the oldest or the newest. */
  const before = (item: Item) =>
    hasRisen && !hasFallen ? watermarkBefore(item.modifiedOn) : undefined;

  return async function next(): Promise<{ items: Item[]; isLast: boolean; complete?: string }> {
    request(1);
    const { page, items: answer } = coming.shift() as (typeof coming)[number];
    const items = await answer;
    const end = last;
    if (end && !items.some((item) => isSame(item, end))) {
      startAgain(before(end) ?? start);
      return next();
    }
    watchOrder(items);
    const isLast = items.length < page.PerPage;
    first ??= items[0];
    last = items.at(-1);
    if (!isLast) request(AT_ONCE);
    // What changed while pages came in another order is later than the first of them.
    const whole = hasFallen ? first : last;
    const complete = isLast ? whole?.modifiedOn : last && before(last)?.text;
    return { items, isLast, complete };
  };
}

/** Above 0 if the one has changed later than the other. */
function later({ modifiedOn: one }: ChangedRecord, { modifiedOn: other }: ChangedRecord): number {
  // Stamps of one form need not be read; a bad record may have none.
  if (one?.length === other?.length) return one > other ? 1 : one < other ? -1 : 0;
  return parseServerTime(one).getTime() - parseServerTime(other).getTime();
}

const isSame = (one: ChangedRecord, other: ChangedRecord) =>
  one.id === other.id && one.modifiedOn === other.modifiedOn;
