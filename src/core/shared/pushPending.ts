import { database, type Writer } from '@/database/database';
import { isOnline } from '@/services/http/client';
import { NoAnswer } from '@/services/http/envelope';
import { SessionEnded, sessionGuard } from '@/services/session/epoch';
import { inTurn } from './singleFlight';

interface Push<Piece> {
  /** What is sent, for the log. */
  name: string;
  /** What waits, in the order in which it is to be sent; each piece is one request. */
  waiting(): Promise<Piece[]>;
  /**
   * Sends one piece and says how its acceptance is stored. Fails when it is refused; gives nothing
   * when it has to wait for something that the back end does not know yet.
   */
  send(piece: Piece): Promise<((writer: Writer) => Promise<void>) | undefined>;
}

/**
 * Sends what waits, one piece after the other. True when nothing is left waiting, nothing at all
 * when offline. A refused piece stays and the others go on; once nobody answers, all stay.
 */
export const pushPending = <Piece>({ name, waiting, send }: Push<Piece>) =>
  inTurn(async (): Promise<boolean | undefined> => {
    if (!(await isOnline())) return undefined;
    const stillSignedIn = sessionGuard();
    let everything = true;
    for (const piece of await waiting()) {
      try {
        stillSignedIn();
        const store = await send(piece);
        if (store) {
          await database.write(async (writer) => {
            stillSignedIn();
            await store(writer);
          });
        } else everything = false;
      } catch (error) {
        if (error instanceof SessionEnded) throw error;
        console.warn(`${name}: not accepted`, error);
        if (error instanceof NoAnswer) return false;
        everything = false;
      }
    }
    return everything;
  });

/** Pushes of which a later one may refer to what an earlier one has made known. */
export const inSequence =
  (...pushes: (() => Promise<boolean | undefined>)[]) =>
  async (): Promise<boolean> => {
    let everything = true;
    for (const push of pushes) everything = (await push()) === true && everything;
    return everything;
  };
