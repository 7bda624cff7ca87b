import { createSliceReducer } from '../createSliceReducer';
import type { Preferences } from '../recordTypes';

interface PreferencesState {
  /** Database row with the ranch's settings, which are in its property `userPreferences`. */
  userPreferences?: Preferences;
}

const initial: PreferencesState = { userPreferences: undefined };

const replacePreferences = ({ userPreferences }: PreferencesState, { data = userPreferences }) => ({
  userPreferences: data,
});

export const userPreferencesReducer = createSliceReducer(initial, {
  USER_PREFERENCES: replacePreferences,
  UPDATE_USER_PREFERENCES_SUCCESS: replacePreferences,
  LOGOUT_SUCCESS: () => initial,
});
