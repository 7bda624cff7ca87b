import { eq } from 'drizzle-orm';
import { userPreferences } from '@/database/tables/account';
import { api } from '@/services/api';
import { pullUnpaged } from '../shared/pullUnpaged';
import { applyPreferences, pendingPreferences, RanchPreferences } from './storedPreferences';

/** The back end's sync check does not know how old the preferences are, so they bear no mark. */
export async function pullPreferences(): Promise<void> {
  const before = await RanchPreferences.get();
  await pullUnpaged([], api.GET_RANCH_PREFERENCES(), async (writer, pulled) => {
    const row = await RanchPreferences.get(writer);
    // What was chosen or sent meanwhile may be newer than the answer.
    if (row?.id !== before?.id || row?.updated !== before?.updated) return;
    if (!row?.updated) {
      await RanchPreferences.set(writer, { userPreferences: pulled, updated: false });
      return;
    }
    // The row stays the same one: a push may be about to mark it as sent.
    await writer
      .update(userPreferences)
      .set({ userPreferences: applyPreferences(pulled, pendingPreferences(row)) })
      .where(eq(userPreferences.id, row.id));
  });
}
