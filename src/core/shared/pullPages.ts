import { DEFAULT_DATE, ITEM_PER_PAGE } from '@/constants/app';
import type { Writer } from '@/database/database';
import type { Envelope } from '@/services/http/envelope';
import type { Page, Stamped } from '@/services/records';
import { pull } from './pull';

/** Brings the records that have changed page by page, oldest change first; each page moves the mark. */
export const pullPages = <Result, Item extends Pick<Stamped, 'modifiedOn'>>(
  key: string,
  request: (given: Page & { ModifiedOn: string }) => Promise<Envelope<Result>>,
  itemsOf: (result: Result) => Item[] | null | undefined,
  store: (writer: Writer, items: Item[]) => Promise<void>,
) =>
  pull({
    key,
    ask: (since, PageNo) =>
      request({ ModifiedOn: since?.text ?? DEFAULT_DATE, PerPage: ITEM_PER_PAGE, PageNo }),
    read({ result }) {
      const items = itemsOf(result) ?? [];
      return { items, stamp: items.at(-1)?.modifiedOn, more: items.length === ITEM_PER_PAGE };
    },
    store,
  });
