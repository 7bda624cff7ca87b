import { eq } from 'drizzle-orm';
import { database } from '@/database/database';
import { userPreferences } from '@/database/tables/account';
import { api } from '@/services/api';
import { requireSuccess } from '@/services/http/responseEnvelope';
import { createSessionGuard } from '@/services/session/sessionGuard';
import { pushPending } from '../shared/pushPending';
import { shareNextRun } from '../shared/singleFlight';
import { applyPreferences, pendingPreferences, RanchPreferences } from './storedPreferences';

const unsent = async () => {
  const row = await RanchPreferences.get();
  return row?.updated ? [row] : [];
};

/**
 * Applies the waiting changes to the newest list and sends the whole list. A refusal fails with the
 * back end's words, and the changes go on waiting.
 */
export const sendPreferences = shareNextRun(async (): Promise<void> => {
  const stillSignedIn = createSessionGuard();
  for (const row of await unsent()) {
    const { result: newest } = requireSuccess(await api.GET_RANCH_PREFERENCES());
    const list = applyPreferences(newest, pendingPreferences(row));
    requireSuccess(
      await api.UPDATE_RANCE_PREFERENCES(
        list.map(({ fieldKey, fieldValue }) => ({ fieldKey, fieldValue })),
      ),
    );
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
    describe: () => ({ what: 'PREFERENCES', which: [] }),
    pending: unsent,
    async send() {
      await sendPreferences();
      return async () => {};
    },
  }),
  unsent,
};
