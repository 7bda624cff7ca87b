import { database, type Writer } from '@/database/database';
import { t } from '@/localization/i18n';
import { type Envelope, requireSuccess } from '@/services/http/responseEnvelope';
import { createSessionGuard } from '@/services/session/sessionGuard';

/** The back end has accepted a change that this device could not store. */
export class NotStored extends Error {
  name = 'NotStored';
  constructor(text = t('SENT_NOT_STORED')) {
    super(text);
  }
}

/** Stores what the back end has accepted, so that the phone shows it before the next pull. */
export async function storeAccepted<Result>(
  request: Promise<Envelope<Result>>,
  store: (writer: Writer, result: Result) => Promise<void>,
): Promise<Envelope<Result>> {
  const stillSignedIn = createSessionGuard();
  const answer = requireSuccess(await request);
  try {
    await database.write(async (writer) => {
      stillSignedIn();
      await store(writer, answer.result);
    });
  } catch (error) {
    stillSignedIn();
    console.warn('An accepted change could not be stored', error);
    throw new NotStored();
  }
  stillSignedIn();
  return answer;
}
