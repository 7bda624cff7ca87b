import { database, type Writer } from '@/database/database';
import { isOnline } from '@/services/http/client';
import {
  getErrorMessage,
  isRejected,
  NoResponse,
  OutcomeUnknown,
} from '@/services/http/responseEnvelope';
import { createSessionGuard, SessionEnded } from '@/services/session/sessionGuard';
import type { RejectedRecord } from '@/store/rows';
import { store } from '@/store/store';
import { shareNextRun } from './singleFlight';

/**
 * The result of a push. `true`: everything was sent. `false`: the server rejected something, or a
 * record still waits for another one that it refers to. `undefined`: a response is missing, so the
 * server may have stored records whose ids are unknown here.
 */
export type PushResult = boolean | undefined;

export const combinePushResults = (results: PushResult[]): PushResult =>
  results.includes(undefined) ? undefined : !results.includes(false);

interface Options<Item> {
  /** Identifies this push in the log and in the store's list of rejected records. */
  name: string;
  /** Returns the items to send, in this order. Each item is sent in its own request. */
  pending(): Promise<Item[]>;
  /**
   * Sends one item and returns a function that stores the response; this returns `false` if the
   * response is incomplete. Returns `undefined` if the item can't be sent yet, because it refers to a
   * record without a server id. Throws if the server rejects the item.
   */
  send(item: Item): Promise<((writer: Writer) => Promise<unknown>) | undefined>;
  /** Describes a rejected item to the user. */
  describe(item: Item): Omit<RejectedRecord, 'why'> | Promise<Omit<RejectedRecord, 'why'>>;
  /** The number of parallel requests; 1 by default. */
  concurrency?: number;
}

function showRejected(name: string, records: RejectedRecord[]) {
  const before = store.getState().sync.refused[name] ?? [];
  if (before.length + records.length === 0) return;
  store.dispatch({ type: 'RECORDS_REFUSED', payload: { by: name, records } });
}

/**
 * Returns a function that sends all pending items to the server. After a rejected item it continues
 * with the next; when the server can't be reached it stops. Items that were not accepted stay pending.
 */
export const pushPending = <Item>({
  name,
  pending,
  send,
  describe,
  concurrency = 1,
}: Options<Item>) =>
  shareNextRun(async (): Promise<PushResult> => {
    if (!(await isOnline())) return undefined;
    const stillSignedIn = createSessionGuard();
    const items = await pending();
    const results: PushResult[] = [];
    const rejected: RejectedRecord[] = [];
    let isReachable = true;

    async function sendOne(item: Item): Promise<PushResult> {
      try {
        stillSignedIn();
        const storeResponse = await send(item);
        if (!storeResponse) return false;
        const isComplete = await database.write((writer) => {
          stillSignedIn();
          return storeResponse(writer);
        });
        return isComplete === false ? undefined : true;
      } catch (error) {
        if (error instanceof SessionEnded) throw error;
        console.warn(`${name}: not accepted`, error);
        if (error instanceof NoResponse) isReachable = false;
        if (isRejected(error)) {
          rejected.push({ ...(await describe(item)), why: getErrorMessage(error) });
        }
        return error instanceof OutcomeUnknown ? undefined : false;
      }
    }

    async function sendNextItems() {
      while (isReachable && items.length > 0) results.push(await sendOne(items.shift() as Item));
    }

    await Promise.all(Array.from({ length: concurrency }, sendNextItems));
    stillSignedIn();
    // If the server became unreachable, keep the previous list: not every item was tried again.
    if (isReachable) showRejected(name, rejected);
    return combinePushResults(results);
  });

/**
 * Returns a function that runs pushes one after another. Use this if records of a later push refer to
 * records of an earlier one.
 */
export const pushInSequence =
  (...pushes: (() => Promise<PushResult>)[]) =>
  async (): Promise<PushResult> => {
    const results: PushResult[] = [];
    for (const push of pushes) results.push(await push());
    return combinePushResults(results);
  };
