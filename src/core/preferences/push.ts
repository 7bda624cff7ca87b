import { eq } from 'drizzle-orm';
import { database } from '@/database/database';
import { userPreferences } from '@/database/tables/userAndRanchPreferences';
import { api } from '@/services/api';
import { requireSuccess } from '@/services/http/responseEnvelopeAndErrors';
import { createSessionGuard } from '@/services/session/sessionGuard';
import { shareNextRun } from '@/utils/promises';
import { createPush } from '../shared/createPush';
import { getUnsentPreferences, mergePreferences } from './storedRanchPreferences';
import { RanchPreferences } from './tableManager';

const unsent = async () => {
  const row = await RanchPreferences.get();
  return row?.updated ? [row] : [];
};

/**
 * Requests the current preferences from the server, applies the unsent changes and sends all
 * preferences back. If the server rejects them, throws the server's message, and the changes stay
 * unsent.
 */
export const sendPreferences = shareNextRun(async (): Promise<void> => {
  const stillSignedIn = createSessionGuard();
  for (const row of await unsent()) {
    const { result: current } = requireSuccess(await api.GET_RANCH_PREFERENCES());
    const list = mergePreferences(current, getUnsentPreferences(row));
    requireSuccess(
      await api.UPDATE_RANCE_PREFERENCES(
        list.map(({ fieldKey, fieldValue }) => ({ fieldKey, fieldValue })),
      ),
    );
    await database.write(async (writer) => {
      stillSignedIn();
      // If the user has changed preferences since they were sent, the changes are in a new row,
      // which is sent later.
      await writer
        .update(userPreferences)
        .set({ updated: false, changedKeys: null })
        .where(eq(userPreferences.id, row.id));
    });
  }
});

export const preferencePush = {
  push: createPush({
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
