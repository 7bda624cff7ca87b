import { database, type Writer } from '@/database/database';
import { t } from '@/localization/i18n';
import { type Envelope, requireSuccess } from '@/services/http/responseEnvelopeAndErrors';
import { createSessionGuard } from '@/services/session/sessionGuard';

/** Thrown if the server has accepted a change, but the local database could not store it. */
export class AcceptedChangeNotStored extends Error {
  name = 'AcceptedChangeNotStored';
  constructor(message = t('SENT_NOT_STORED')) {
    super(message);
  }
}

/**
 * Waits for a request that changes data on the server, and stores the response in the local
 * database without waiting for the next pull. Throws `AcceptedChangeNotStored` if the server has
 * accepted the request but storing the response fails.
 */
export async function storeAcceptedChange<Result>(
  request: Promise<Envelope<Result>>,
  store: (writer: Writer, result: Result) => Promise<void>,
): Promise<Envelope<Result>> {
  const stillSignedIn = createSessionGuard();
  const response = requireSuccess(await request);
  try {
    await database.write(async (writer) => {
      stillSignedIn();
      await store(writer, response.result);
    });
  } catch (error) {
    stillSignedIn();
    console.warn('An accepted change could not be stored', error);
    throw new AcceptedChangeNotStored();
  }
  stillSignedIn();
  return response;
}
