import { eq } from 'drizzle-orm';
import { userPreferences } from '@/database/tables/userAndRanchPreferences';
import { api } from '@/services/api';
import { pullUnpaged } from '../shared/pullUnpaged';
import { getUnsentPreferences, mergePreferences } from './storedRanchPreferences';
import { RanchPreferences } from './tableManager';

/**
 * Pulls all preferences of the ranch each time, because the server does not tell the app whether
 * preferences have changed.
 */
export async function pullPreferences(): Promise<void> {
  const before = await RanchPreferences.get();
  await pullUnpaged([], api.GET_RANCH_PREFERENCES(), async (writer, pulled) => {
    const row = await RanchPreferences.get(writer);
    // If the user has changed preferences during this request, or a push has sent some, the
    // server's response may be outdated, so the response is ignored.
    if (row?.id !== before?.id || row?.updated !== before?.updated) return;
    if (!row?.updated) {
      await RanchPreferences.set(writer, { userPreferences: pulled, updated: false });
      return;
    }
    // Updates the stored preferences instead of replacing their row, because a running push finds
    // the row by its id.
    await writer
      .update(userPreferences)
      .set({ userPreferences: mergePreferences(pulled, getUnsentPreferences(row)) })
      .where(eq(userPreferences.id, row.id));
  });
}
