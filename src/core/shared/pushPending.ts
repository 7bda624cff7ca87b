import { database, type Writer } from '@/database/database';
import { isOnline } from '@/services/http/client';
import { NoAnswer, Unheard } from '@/services/http/envelope';
import { SessionEnded, sessionGuard } from '@/services/session/epoch';
import { inTurn } from './singleFlight';

/**
 * How a push went. True: nothing is left waiting. False: something was refused, or waits for what the
 * back end does not know yet. Nothing: an answer is missing, so the back end may have more than it has
 * named.
 */
export type Pushed = boolean | undefined;

/** Several pushes as one: a missing answer counts most. */
export const together = (pushes: Pushed[]): Pushed =>
  pushes.includes(undefined) ? undefined : !pushes.includes(false);

interface Push<Piece> {
  /** What is sent, for the log. */
  name: string;
  /** What waits, in the order in which it is to be sent; each piece is one request. */
  waiting(): Promise<Piece[]>;
  /**
   * Sends one piece and says how its acceptance is stored, which gives `false` when the answer left
   * out a part of it. Fails when it is refused; gives nothing when it has to wait for something that
   * the back end does not know yet.
   */
  send(piece: Piece): Promise<((writer: Writer) => Promise<unknown>) | undefined>;
  /** How many requests are under way together; one, unless many small pieces wait that are alike. */
  atOnce?: number;
}

/**
 * Sends what waits, one piece after the other. A refused piece stays and the others go on; once
 * nobody answers, all stay.
 */
export const pushPending = <Piece>({ name, waiting, send, atOnce = 1 }: Push<Piece>) =>
  inTurn(async (): Promise<Pushed> => {
    if (!(await isOnline())) return undefined;
    const stillSignedIn = sessionGuard();
    const pieces = await waiting();
    const pushed: Pushed[] = [];
    let isAnswered = true;

    async function sendOne(piece: Piece): Promise<Pushed> {
      try {
        stillSignedIn();
        const store = await send(piece);
        if (!store) return false;
        const stored = await database.write((writer) => {
          stillSignedIn();
          return store(writer);
        });
        return stored === false ? undefined : true;
      } catch (error) {
        if (error instanceof SessionEnded) throw error;
        console.warn(`${name}: not accepted`, error);
        if (error instanceof NoAnswer) isAnswered = false;
        return error instanceof Unheard ? undefined : false;
      }
    }

    async function sendInTurn() {
      while (isAnswered && pieces.length > 0) pushed.push(await sendOne(pieces.shift() as Piece));
    }

    await Promise.all(Array.from({ length: atOnce }, sendInTurn));
    return together(pushed);
  });

/** Pushes of which a later one may refer to what an earlier one has made known. */
export const inSequence =
  (...pushes: (() => Promise<Pushed>)[]) =>
  async (): Promise<Pushed> => {
    const pushed: Pushed[] = [];
    for (const push of pushes) pushed.push(await push());
    return together(pushed);
  };
