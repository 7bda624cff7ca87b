import { database, type Writer } from '@/database/database';
import { isOnline } from '@/services/http/hasNetworkConnection';
import {
  getErrorMessage,
  isRejectedByServer,
  NoResponseError,
  OutcomeUnknownError,
} from '@/services/http/responseEnvelopeAndErrors';
import { createSessionGuard, SessionEndedError } from '@/services/session/sessionGuard';
import type { RejectedRecord } from '@/store/recordTypes';
import { store } from '@/store/store';
import { shareNextRun } from '@/utils/promises';

/**
 * The result of sending changes to the server. `true`: everything was sent. `false`: the server
 * rejected something, or a record still waits for another record to which it refers. An error: a
 * response is missing or reports a fault in the server, so the server may have stored records whose
 * server ids are unknown on this device.
 */
export type PushResult = boolean | OutcomeUnknownError;

export const combinePushResults = (results: PushResult[]): PushResult =>
  results.find((result) => result instanceof OutcomeUnknownError) ?? !results.includes(false);

interface Options<Item> {
  /** The name of this push in the log and in the Redux store's list of rejected records. */
  name: string;
  /**
   * Returns the items to send to the server, in the order of sending. Each item is sent in its own
   * request.
   */
  pending(): Promise<Item[]>;
  /**
   * Sends one item and returns a function that stores the server's response; this function returns
   * `false` if the response is incomplete. Returns `undefined` if the item can't be sent yet,
   * because it refers to a record without a server id. Throws if the server rejects the item.
   */
  send(item: Item): Promise<((writer: Writer) => Promise<unknown>) | undefined>;
  /** Describes an item that the server has rejected, so that the user recognizes it. */
  describe(item: Item): Omit<RejectedRecord, 'why'> | Promise<Omit<RejectedRecord, 'why'>>;
  /** The number of requests that are sent in parallel; 1 by default. */
  concurrency?: number;
}

function showRejected(name: string, records: RejectedRecord[]) {
  const before = store.getState().sync.refused[name] ?? [];
  if (before.length + records.length === 0) return;
  store.dispatch({ type: 'RECORDS_REFUSED', payload: { by: name, records } });
}

/**
 * Returns a function that sends all pending items to the server. If the server rejects an item, the
 * next one is sent; if the server can't be reached, sending stops. Items that the server has not
 * accepted stay pending.
 */
export const createPush = <Item>({
  name,
  pending,
  send,
  describe,
  concurrency = 1,
}: Options<Item>) =>
  shareNextRun(async (): Promise<PushResult> => {
    if (!(await isOnline())) return new NoResponseError();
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
        if (isComplete === false) throw new OutcomeUnknownError('The response is incomplete');
        return true;
      } catch (error) {
        if (error instanceof SessionEndedError) throw error;
        console.warn(`${name}: not accepted`, error);
        if (error instanceof NoResponseError) isReachable = false;
        if (isRejectedByServer(error)) {
          rejected.push({ ...(await describe(item)), why: getErrorMessage(error) });
        }
        return error instanceof OutcomeUnknownError ? error : false;
      }
    }

    async function sendNextItems() {
      while (isReachable && items.length > 0) results.push(await sendOne(items.shift() as Item));
    }

    await Promise.all(Array.from({ length: concurrency }, sendNextItems));
    stillSignedIn();
    // If the connection broke, some items were not tried again, and the server may still reject
    // them. So the list of rejected items stays as it was before.
    if (isReachable) showRejected(name, rejected);
    return combinePushResults(results);
  });

/**
 * Returns a function that runs several pushes one after another. Use this if records of a later
 * push refer to records of an earlier push.
 */
export const createPushSequence =
  (...pushes: (() => Promise<PushResult>)[]) =>
  async (): Promise<PushResult> => {
    const results: PushResult[] = [];
    for (const push of pushes) results.push(await push());
    return combinePushResults(results);
  };
