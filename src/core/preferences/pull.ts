import { eq } from 'drizzle-orm';
import { userPreferences } from '@/database/tables/session';
import { api } from '@/services/api';
import { pullWhole } from '../shared/pullWhole';
import { RanchPreferences, waitingIn, withValues } from './table';

/** The back end's sync check does not know how old the preferences are, so they bear no mark. */
export const pullPreferences = () =>
  pullWhole([], api.GET_RANCH_PREFERENCES(), async (writer, pulled) => {
    const row = await RanchPreferences.get(writer);
    if (!row?.updated) {
      await RanchPreferences.set(writer, { userPreferences: pulled, updated: false });
      return;
    }
    // The row stays the same one: a push may be about to mark it as sent.
    await writer
      .update(userPreferences)
      .set({ userPreferences: withValues(pulled, waitingIn(row)) })
      .where(eq(userPreferences.id, row.id));
  });
