import { database, type Writer } from '@/database/database';
import { pullProgress } from '@/database/pullProgress';
import { type Watermark, watermarks } from '@/database/watermarks';
import type { Envelope } from '@/services/http/envelope';
import { sessionGuard } from '@/services/session/epoch';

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
 * Brings what has changed at the back end. How far it got is noted in the same write that stores the
 * records, so an interrupted pull goes on where it stopped.
 */
export async function pull<Item, Result>(spec: Pull<Item, Result>): Promise<void> {
  const { key, stampAtEnd } = spec;
  const stillSignedIn = sessionGuard();
  const since = await watermarks.get(key);
  const before = stampAtEnd ? await pullProgress.get(key, since) : undefined;
  let last = before?.stamp;
  let page = (before?.pages ?? 0) + 1;
  for (let coming = spec.ask(since, page); ; page++) {
    const { items, stamp, more } = spec.read(await coming, page);
    stillSignedIn();
    // The next page is on its way while this one is stored.
    if (more) coming = spec.ask(since, page + 1);
    coming.catch(() => {});
    last = stampAtEnd ? (last ?? stamp) : stamp;
    await database.write(async (writer) => {
      stillSignedIn();
      await spec.store(writer, items);
      if (!last) return;
      if (stampAtEnd && more) {
        await pullProgress.set(writer, key, { stamp: last, pages: page }, since);
      } else await watermarks.set(writer, key, last);
      if (stampAtEnd && !more) await pullProgress.clear(writer, key);
    });
    if (!more) return;
  }
}
