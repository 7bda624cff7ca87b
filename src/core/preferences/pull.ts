import { eq } from 'drizzle-orm';
import { userPreferences } from '@/database/tables/account';
import { api } from '@/services/api';
import { pullUnpaged } from '../shared/pullUnpaged';
import { applyPreferences, pendingPreferences, RanchPreferences } from './storedPreferences';

/**
 * Pulls all preferences each time. They have no watermark, because the server's sync check does not
 * cover them.
 */
export async function pullPreferences(): Promise<void> {
  const before = await RanchPreferences.get();
  await pullUnpaged([], api.GET_RANCH_PREFERENCES(), async (writer, pulled) => {
    const row = await RanchPreferences.get(writer);
    // If preferences were changed or sent during the request, the response may be outdated.
    if (row?.id !== before?.id || row?.updated !== before?.updated) return;
    if (!row?.updated) {
      await RanchPreferences.set(writer, { userPreferences: pulled, updated: false });
      return;
    }
    // Updates the row instead of replacing it, because a running push finds the row by its id.
    await writer
      .update(userPreferences)
      .set({ userPreferences: applyPreferences(pulled, pendingPreferences(row)) })
      .where(eq(userPreferences.id, row.id));
  });
}
