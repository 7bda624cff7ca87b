import { database, type Writer } from '@/database/database';
import { watermarks } from '@/database/watermarks';
import { type Envelope, requireSuccess } from '@/services/http/responseEnvelope';
import { createSessionGuard } from '@/services/session/sessionGuard';
import { getCurrentUtcDateTime } from '@/utils/dates';

/** Brings what comes whole in one answer each time, and moves the marks of all that it holds. */
export async function pullUnpaged<Result>(
  marks: readonly string[],
  request: Promise<Envelope<Result>>,
  store: (writer: Writer, result: Result) => Promise<void>,
): Promise<void> {
  const stillSignedIn = createSessionGuard();
  const { result, currentUtcDateTime = getCurrentUtcDateTime() } = requireSuccess(await request);
  await database.write(async (writer) => {
    stillSignedIn();
    await store(writer, result);
    for (const mark of marks) await watermarks.set(writer, mark, currentUtcDateTime);
  });
}
