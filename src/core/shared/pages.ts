import { justBefore, type Watermark } from '@/database/watermarks';
import type { Page, Stamped } from '@/services/records';

export type Changed = Pick<Stamped, 'id' | 'modifiedOn'>;

/**
 * Requests under way together: on a weak line the way costs more than what is carried. A browser has
 * six; one stays free for what people do meanwhile.
 */
const AT_ONCE = 5;

/** The page that begins within the first `known` records and reaches furthest. */
function pageAfter(known: number, size: number): Page {
  let best = { PerPage: known + 1, PageNo: 1 };
  for (let PerPage = size; PerPage > size / 2; PerPage--) {
    const PageNo = Math.max(Math.ceil(known / PerPage), 1);
    if (PageNo * PerPage > best.PageNo * best.PerPage) best = { PerPage, PageNo };
  }
  return best;
}

/**
 * Turns the pages of a list that is ordered by last change, while others work. A record that changes
 * moves to the list's end and the next ones move up, into pages that were read already. So each page
 * has to hold the record with which the one before ended; if it is not there, reading goes on from
 * just before that record's last change. Some records come twice, none is missed.
 */
export function pages<Item extends Changed>(
  ask: (page: Page, since: Watermark | undefined) => Promise<Item[]>,
  start: Watermark | undefined,
  size: number,
) {
  let since = start;
  let perPage = size;
  let last: Item | undefined;
  let reach = 0;
  let coming: { page: Page; items: Promise<Item[]> }[] = [];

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

  function startAgain(from: Watermark) {
    // Records of one moment that are torn apart time and again fit into a larger page.
    perPage = from.time === since?.time ? perPage * 2 : size;
    since = from;
    last = undefined;
    reach = 0;
    coming = [];
  }

  return async function next(): Promise<{ items: Item[]; isLast: boolean }> {
    request(1);
    const { page, items: answer } = coming.shift() as (typeof coming)[number];
    const items = await answer;
    const before = last;
    if (before && !items.some((item) => isSame(item, before))) {
      startAgain(justBefore(before.modifiedOn));
      return next();
    }
    const isLast = items.length < page.PerPage;
    last = items.at(-1);
    if (!isLast) request(AT_ONCE);
    return { items, isLast };
  };
}

const isSame = (one: Changed, other: Changed) =>
  one.id === other.id && one.modifiedOn === other.modifiedOn;
