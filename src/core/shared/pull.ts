import { database, type Writer } from '@/database/database';
import { pullProgress } from '@/database/pullProgress';
import { type Watermark, watermarks } from '@/database/watermarks';
import { accepted, type Envelope } from '@/services/http/envelope';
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

/** Pages that share a write, each of which costs the device as much as storing a page. */
const PAGES_AT_ONCE = 3;

/**
 * Brings what has changed at the back end. How far it got is noted in the same write that stores the
 * records, so an interrupted pull goes on where it stopped.
 */
export async function pull<Item, Result>(spec: Pull<Item, Result>): Promise<void> {
  const { key, stampAtEnd } = spec;
  const stillSignedIn = sessionGuard();
  const since = await watermarks.get(key);
  const before = stampAtEnd ? await pullProgress.get(key, since) : undefined;
  let stamp = before?.stamp;
  let pages = before?.pages ?? 0;
  let held: Item[][] = [];

  const keep = (isWhole: boolean) =>
    database.write(async (writer) => {
      stillSignedIn();
      for (const items of held) await spec.store(writer, items);
      held = [];
      if (!stamp) return;
      if (stampAtEnd && !isWhole) await pullProgress.set(writer, key, { stamp, pages }, since);
      else await watermarks.set(writer, key, stamp);
      if (stampAtEnd && isWhole) await pullProgress.clear(writer, key);
    });

  for (let coming = spec.ask(since, pages + 1); ; ) {
    const page = await coming
      .then((answer) => spec.read(accepted(answer), pages + 1))
      .catch(async (error) => {
        if (held.length > 0) await keep(false);
        throw error;
      });
    stillSignedIn();
    pages += 1;
    held.push(page.items);
    stamp = stampAtEnd ? (stamp ?? page.stamp) : (page.stamp ?? stamp);
    // The next page is on its way while these are stored.
    if (page.more) coming = spec.ask(since, pages + 1);
    coming.catch(() => {});
    if (!page.more || held.length === PAGES_AT_ONCE) await keep(!page.more);
    if (!page.more) return;
  }
}
