import { DEFAULT_DATE, ITEM_PER_PAGE } from '@/constants/appConstants';
import { database, type Writer } from '@/database/database';
import { type Watermark, watermarks } from '@/database/watermarks';
import type { ModifiedSinceQuery, PageQuery } from '@/services/apiTypes';
import { type Envelope, requireSuccess } from '@/services/http/responseEnvelope';
import { createSessionGuard } from '@/services/session/sessionGuard';
import { type ChangedRecord, createPageReader } from './pageReader';
import { modifiedSinceParameters } from './pullChanges';

interface Paged<Result, Item> {
  /** The watermark of these records. */
  key: string;
  /** Asks for one page of what has changed since a moment. */
  request(given: PageQuery & ModifiedSinceQuery): Promise<Envelope<Result>>;
  items(result: Result): Item[] | null | undefined;
  store(writer: Writer, items: Item[]): Promise<void>;
  /** What the phone has to know before it can store them. */
  prepare?(items: Item[]): Promise<void>;
  perPage?: number;
  /** The mark is the back end's clock at the first page, in place of the last record's change. */
  watermarkIsServerTime?: true;
}

const changedAfter = (mark: Watermark | undefined): ModifiedSinceQuery => ({
  ModifiedOn: mark?.text ?? DEFAULT_DATE,
});

/** Pages that share a write, each of which costs the device as much as storing a page. */
const STORED_AT_ONCE = 4;

/**
 * Brings the records that have changed, page by page. How far it got is noted in the same write that
 * stores the records, so an interrupted pull goes on where it stopped.
 */
export async function pullPages<Result, Item extends ChangedRecord>(
  spec: Paged<Result, Item>,
): Promise<void> {
  const { key, perPage = ITEM_PER_PAGE } = spec;
  const stillSignedIn = createSessionGuard();
  const since = await watermarks.get(key);
  let mark = since?.text;
  let clock: string | undefined;
  const moment = spec.watermarkIsServerTime ? modifiedSinceParameters : changedAfter;
  const next = createPageReader(
    async (page, from) => {
      const { result, currentUtcDateTime } = requireSuccess(
        await spec.request({ ...moment(from), ...page }),
      );
      if (spec.watermarkIsServerTime) clock ??= currentUtcDateTime;
      return spec.items(result) ?? [];
    },
    since,
    perPage,
  );

  /** It stays where it is when somebody has asked meanwhile for earlier changes to come again. */
  async function moveMark(writer: Writer, to: string): Promise<boolean> {
    if (mark !== undefined) return watermarks.advance(writer, key, mark, to);
    if (await watermarks.get(key, writer)) return false;
    await watermarks.set(writer, key, to);
    return true;
  }

  /** `complete` is the change up to which nothing is missing, if that is known. */
  async function keep(held: Item[][], complete: string | undefined) {
    const all = held.flat();
    if (all.length === 0) return;
    stillSignedIn();
    const items = [...new Map(all.map((item) => [item.id, item])).values()];
    await spec.prepare?.(items);
    await database.write(async (writer) => {
      stillSignedIn();
      const [isMoved] = await Promise.all([
        complete !== undefined && moveMark(writer, complete),
        spec.store(writer, items),
      ]);
      if (isMoved) mark = complete;
    });
  }

  // While one write runs, the next pages are on their way.
  let writing = Promise.resolve();
  let reached: string | undefined;
  for (let held: Item[][] = []; ; ) {
    const { items, isLast, complete } = await next().catch(async (error) => {
      await writing;
      await keep(held, reached);
      throw error;
    });
    held.push(items);
    reached = (isLast && clock) || complete;
    if (!isLast && held.length < STORED_AT_ONCE) continue;
    await writing;
    writing = keep(held, reached);
    // Who waits for it next hears of its failure.
    writing.catch(() => {});
    if (isLast) return writing;
    held = [];
  }
}
