import { eq } from 'drizzle-orm';
import { database } from '@/database/database';
import { userPreferences } from '@/database/tables/session';
import { api } from '@/services/api';
import { accepted } from '@/services/http/envelope';
import { sessionGuard } from '@/services/session/epoch';
import { pushPending } from '../shared/pushPending';
import { inTurn } from '../shared/singleFlight';
import { RanchPreferences, waitingIn } from './table';

const unsent = async () => {
  const row = await RanchPreferences.get();
  return row?.updated ? [row] : [];
};

/** Sends the change that waits; a refusal fails with the back end's words, and it goes on waiting. */
export const sendPreferences = inTurn(async (): Promise<void> => {
  const stillSignedIn = sessionGuard();
  for (const row of await unsent()) {
    const changes = waitingIn(row).map(({ fieldKey, fieldValue }) => ({ fieldKey, fieldValue }));
    accepted(await api.UPDATE_RANCE_PREFERENCES(changes));
    await database.write(async (writer) => {
      stillSignedIn();
      // What was chosen meanwhile stands in a row of its own.
      await writer
        .update(userPreferences)
        .set({ updated: false, changedKeys: null })
        .where(eq(userPreferences.id, row.id));
    });
  }
});

export const preferencePush = {
  push: pushPending({
    name: 'preferences',
    called: () => ({ what: 'PREFERENCES', which: [] }),
    waiting: unsent,
    async send() {
      await sendPreferences();
      return async () => {};
    },
  }),
  unsent,
};
