import type { Preferences } from '../rows';
import { createSlice, load, reload, take } from '../slice';

interface PreferencesState {
  loading: boolean;
  /** The stored row; its own `userPreferences` lists the settings. */
  userPreferences?: Preferences;
  /** The herd was changed: the dashboard must refresh. */
  isDashboardSync: boolean;
}

const initial: PreferencesState = {
  loading: false,
  userPreferences: undefined,
  isDashboardSync: false,
};

export const userPreferencesReducer = createSlice(
  initial,
  load('GET_USER_PREFERENCES', 'loading', (_, { data }) => ({ userPreferences: data })),
  load('UPDATE_USER_PREFERENCES', 'loading', (_, { data }) => ({ userPreferences: data })),
  reload({ USER_PREFERENCES: 'userPreferences' }, 'loading'),
  { SET_DASHBOARD_SYNC: take('isDashboardSync'), LOGOUT_SUCCESS: () => initial },
);
