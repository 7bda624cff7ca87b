import { DEFAULT_DATE, ITEM_PER_PAGE } from '@/constants/sync';
import { database, type Writer } from '@/database/database';
import { type Watermark, watermarks } from '@/database/pullWatermarks';
import type { ModifiedSinceQuery, PageQuery, Timestamps } from '@/services/apiTypes';
import { type Envelope, requireSuccess } from '@/services/http/responseEnvelopeAndErrors';
import { createSessionGuard } from '@/services/session/sessionGuard';
import { convertDownloadTime } from '@/utils/formatDatesForServer';
import { createPagedServerListReader } from './pagedServerListReader';
import { getModifiedSinceParameters } from './pullUnpaged';

interface Options<Result, Item> {
  /**
   * The key under which the watermark of this pull is stored. The watermark is the time up to which
   * changes were pulled.
   */
  key: string;
  /** Requests one page of the records that were changed since `ModifiedOn`, oldest change first. */
  request(given: PageQuery & ModifiedSinceQuery): Promise<Envelope<Result>>;
  items(result: Result): Item[] | null | undefined;
  store(writer: Writer, items: Item[]): Promise<void>;
  /**
   * Runs before the pulled records are stored, for example to pull other records to which they
   * refer.
   */
  prepare?(items: Item[]): Promise<void>;
  perPage?: number;
  /**
   * True if the next pull requests the changes since the server's time at the first page of this
   * pull. Otherwise, it requests the changes since the newest `modifiedOn` of the pulled records.
   */
  watermarkIsServerTime?: true;
}

const modifiedAfter = (watermark: Watermark | undefined): ModifiedSinceQuery => ({
  ModifiedOn: watermark ? convertDownloadTime(watermark.text) : DEFAULT_DATE,
});

/**
 * The number of pulled pages that are stored in one transaction. Starting and committing a
 * transaction takes as long as storing one page.
 */
const PAGES_PER_WRITE = 4;

/**
 * Pulls changed records page by page. The time up to which changes were pulled (the watermark) is
 * set in the transaction that stores the records, so an interrupted pull continues where it
 * stopped.
 */
export async function pullChangesByPage<Result, Item extends Timestamps>(
  options: Options<Result, Item>,
): Promise<void> {
  const { key, perPage = ITEM_PER_PAGE } = options;
  const stillSignedIn = createSessionGuard();
  const since = await watermarks.get(key);
  let watermark = since?.text;
  let serverTime: string | null | undefined;
  const toParameters = options.watermarkIsServerTime ? getModifiedSinceParameters : modifiedAfter;
  const nextPage = createPagedServerListReader(
    async (page, from) => {
      const { result, currentUtcDateTime } = requireSuccess(
        await options.request({ ...toParameters(from), ...page }),
      );
      if (options.watermarkIsServerTime) serverTime ??= currentUtcDateTime;
      return (result && options.items(result)) ?? [];
    },
    since,
    perPage,
  );

  /**
   * Does not overwrite a watermark (the time up to which changes were pulled) that was changed
   * during this pull, for example by `watermarks.rewind`.
   */
  async function moveWatermark(writer: Writer, to: string): Promise<boolean> {
    if (watermark !== undefined) return watermarks.advance(writer, key, watermark, to);
    if (await watermarks.get(key, writer)) return false;
    await watermarks.set(writer, key, to);
    return true;
  }

  async function store(pages: Item[][], complete: string | undefined) {
    const all = pages.flat();
    if (all.length === 0) return;
    stillSignedIn();
    const items = [...new Map(all.map((item) => [item.id, item])).values()];
    await options.prepare?.(items);
    await database.write(async (writer) => {
      stillSignedIn();
      const [isMoved] = await Promise.all([
        complete && moveWatermark(writer, complete),
        options.store(writer, items),
      ]);
      if (isMoved) watermark = complete;
    });
  }

  // The next pages are requested while the previous ones are stored.
  let writing = Promise.resolve();
  let completeUpTo: string | undefined;
  for (let pages: Item[][] = []; ; ) {
    const { items, isLast, complete } = await nextPage().catch(async (error) => {
      await writing;
      await store(pages, completeUpTo);
      throw error;
    });
    pages.push(items);
    completeUpTo = (isLast && serverTime) || complete;
    if (!isLast && pages.length < PAGES_PER_WRITE) continue;
    await writing;
    writing = store(pages, completeUpTo);
    // If storing fails, the next `await writing` throws the error. Without this `catch`, the error
    // would also be reported as an unhandled rejection.
    writing.catch(() => {});
    if (isLast) return writing;
    pages = [];
  }
}
