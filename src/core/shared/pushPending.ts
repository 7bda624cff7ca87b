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
 * How a push went. True: nothing is left waiting. False: something was refused, or waits for what the
 * back end does not know yet. Nothing: an answer is missing, so the back end may have more than it has
 * named.
 */
export type PushResult = boolean | undefined;

/** Several pushes as one: a missing answer counts most. */
export const combinePushResults = (pushes: PushResult[]): PushResult =>
  pushes.includes(undefined) ? undefined : !pushes.includes(false);

interface Push<Piece> {
  /** What is sent, for the log. */
  name: string;
  /** What waits, in the order in which it is to be sent; each piece is one request. */
  pending(): Promise<Piece[]>;
  /**
   * Sends one piece and says how its acceptance is stored, which gives `false` when the answer left
   * out a part of it. Fails when it is refused; gives nothing when it has to wait for something that
   * the back end does not know yet.
   */
  send(piece: Piece): Promise<((writer: Writer) => Promise<unknown>) | undefined>;
  /** How people know a piece again when they read that it was refused. */
  describe(piece: Piece): Omit<RejectedRecord, 'why'> | Promise<Omit<RejectedRecord, 'why'>>;
  /** How many requests are under way together; one, unless many small pieces wait that are alike. */
  concurrency?: number;
}

/** People read what was refused, until it is taken or gone. */
function tell(by: string, records: RejectedRecord[]) {
  const before = store.getState().sync.refused[by] ?? [];
  if (before.length + records.length === 0) return;
  store.dispatch({ type: 'RECORDS_REFUSED', payload: { by, records } });
}

/**
 * Sends what waits, one piece after the other. A refused piece stays and the others go on; once
 * nobody answers, all stay.
 */
export const pushPending = <Piece>({
  name,
  pending: waiting,
  send,
  describe: called,
  concurrency: atOnce = 1,
}: Push<Piece>) =>
  shareNextRun(async (): Promise<PushResult> => {
    if (!(await isOnline())) return undefined;
    const stillSignedIn = createSessionGuard();
    const pieces = await waiting();
    const pushed: PushResult[] = [];
    const refused: RejectedRecord[] = [];
    let isAnswered = true;

    async function sendOne(piece: Piece): Promise<PushResult> {
      try {
        stillSignedIn();
        const accept = await send(piece);
        if (!accept) return false;
        const stored = await database.write((writer) => {
          stillSignedIn();
          return accept(writer);
        });
        return stored === false ? undefined : true;
      } catch (error) {
        if (error instanceof SessionEnded) throw error;
        console.warn(`${name}: not accepted`, error);
        if (error instanceof NoResponse) isAnswered = false;
        if (isRejected(error)) {
          refused.push({ ...(await called(piece)), why: getErrorMessage(error) });
        }
        return error instanceof OutcomeUnknown ? undefined : false;
      }
    }

    async function sendInTurn() {
      while (isAnswered && pieces.length > 0) pushed.push(await sendOne(pieces.shift() as Piece));
    }

    await Promise.all(Array.from({ length: atOnce }, sendInTurn));
    stillSignedIn();
    // What nobody has heard of yet is as it was.
    if (isAnswered) tell(name, refused);
    return combinePushResults(pushed);
  });

/** Pushes of which a later one may refer to what an earlier one has made known. */
export const pushInSequence =
  (...pushes: (() => Promise<PushResult>)[]) =>
  async (): Promise<PushResult> => {
    const pushed: PushResult[] = [];
    for (const push of pushes) pushed.push(await push());
    return combinePushResults(pushed);
  };
