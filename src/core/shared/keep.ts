import { database, type Writer } from '@/database/database';
import { accepted, type Envelope } from '@/services/http/envelope';
import { sessionGuard } from '@/services/session/epoch';

/** Takes over what the back end has accepted, so that the phone shows it before the next pull. */
export async function keep<Result>(
  request: Promise<Envelope<Result>>,
  store: (writer: Writer, result: Result) => Promise<void>,
): Promise<Envelope<Result>> {
  const stillSignedIn = sessionGuard();
  const answer = accepted(await request);
  try {
    await database.write(async (writer) => {
      stillSignedIn();
      await store(writer, answer.result);
    });
  } catch (error) {
    // It is saved where it counts: saying that it failed would have it saved again.
    console.warn('An accepted change could not be stored', error);
  }
  stillSignedIn();
  return answer;
}
