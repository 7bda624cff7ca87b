import { database, type Writer } from '@/database/database';
import { watermarks } from '@/database/pullWatermarks';
import { type Envelope, requireSuccess } from '@/services/http/responseEnvelopeAndErrors';
import { createSessionGuard } from '@/services/session/sessionGuard';
import { getCurrentUtcDateTime } from '@/utils/currentTimeForPullWatermarks';

/**
 * Stores a server response that contains all records at once. Also stores the time of the response
 * as the time up to which the tables were pulled (their watermark).
 */
export async function pullUnpaged<Result>(
  watermarkKeys: readonly string[],
  request: Promise<Envelope<Result>>,
  store: (writer: Writer, result: Result) => Promise<void>,
): Promise<void> {
  const stillSignedIn = createSessionGuard();
  const { result, currentUtcDateTime = getCurrentUtcDateTime() } = requireSuccess(await request);
  await database.write(async (writer) => {
    stillSignedIn();
    await store(writer, result);
    for (const key of watermarkKeys) await watermarks.set(writer, key, currentUtcDateTime);
  });
}
