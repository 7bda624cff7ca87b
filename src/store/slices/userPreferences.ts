import { createReducer } from '../createReducer';
import type { Preferences } from '../rows';

interface PreferencesState {
  /** The stored row; its own `userPreferences` lists the settings. */
  userPreferences?: Preferences;
}

const initial: PreferencesState = { userPreferences: undefined };

const take = ({ userPreferences }: PreferencesState, { data = userPreferences }) => ({
  userPreferences: data,
});

export const userPreferencesReducer = createReducer(initial, {
  USER_PREFERENCES: take,
  UPDATE_USER_PREFERENCES_SUCCESS: take,
  LOGOUT_SUCCESS: () => initial,
});
