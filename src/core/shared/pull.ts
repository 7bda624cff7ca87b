import { database, type Writer } from '@/database/database';
import { type Watermark, watermarks } from '@/database/watermarks';
import type { Envelope } from '@/services/http/envelope';
import { sessionGuard } from '@/services/session/epoch';

export const ITEM_PER_PAGE = 200;

interface Pulled<Item> {
  items: Item[];
  /** How far the phone is once these are stored; nothing leaves the mark where it is. */
  stamp?: string;
  /** Whether the next page is worth asking for. */
  more?: boolean;
}

interface Pull<Item, Result> {
  /** The watermark of these records. */
  key: string;
  /** Asks for one page of what has changed since the mark. */
  ask(since: Watermark | undefined, page: number): Promise<Envelope<Result>>;
  read(answer: Envelope<Result>, page: number): Pulled<Item>;
  store(writer: Writer, items: Item[]): Promise<void>;
  /** The mark moves once, after the last page, instead of with each page. */
  stampAtEnd?: boolean;
}

/**
 * Brings what has changed at the back end. The mark moves in the same write that stores the
 * records, so an interrupted pull goes on where it stopped.
 */
export async function pull<Item, Result>(spec: Pull<Item, Result>): Promise<void> {
  const stillSignedIn = sessionGuard();
  const since = await watermarks.get(spec.key);
  let last: string | undefined;
  for (let page = 1; ; page++) {
    const { items, stamp, more } = spec.read(await spec.ask(since, page), page);
    last = spec.stampAtEnd ? (last ?? stamp) : stamp;
    await database.write(async (writer) => {
      stillSignedIn();
      await spec.store(writer, items);
      if (last && !(spec.stampAtEnd && more)) await watermarks.set(writer, spec.key, last);
    });
    if (!more) return;
  }
}
