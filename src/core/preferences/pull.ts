import { api } from '@/services/api';
import { pullWhole } from '../shared/pullWhole';
import { RanchPreferences } from './table';

/** The back end's sync check does not know how old the preferences are, so they bear no mark. */
export const pullPreferences = () =>
  pullWhole([], api.GET_RANCH_PREFERENCES(), async (writer, userPreferences) => {
    const row = await RanchPreferences.get(writer);
    if (!row?.updated) await RanchPreferences.set(writer, { userPreferences, updated: false });
  });
