import type { Preferences } from '../rows';
import { createSlice } from '../slice';

interface PreferencesState {
  /** The stored row; its own `userPreferences` lists the settings. */
  userPreferences?: Preferences;
  /** The herd was changed: the dashboard must refresh. */
  isDashboardSync: boolean;
}

const initial: PreferencesState = { userPreferences: undefined, isDashboardSync: false };

const take = ({ userPreferences }: PreferencesState, { data = userPreferences }) => ({
  userPreferences: data,
});

export const userPreferencesReducer = createSlice(initial, {
  USER_PREFERENCES: take,
  GET_USER_PREFERENCES_SUCCESS: take,
  UPDATE_USER_PREFERENCES_SUCCESS: take,
  SET_DASHBOARD_SYNC: (_, isDashboardSync) => ({ isDashboardSync }),
  LOGOUT_SUCCESS: () => initial,
});
