import type { BackNavigationResult } from './recordTypes';
import type { Dispatch, State } from './store';

/**
 * Stores in the Redux store what the user has done on a screen that is about to close. The screen
 * to which the user returns reads it.
 */
export const getBackNavigation =
  (changes: BackNavigationResult) => (dispatch: Dispatch, getState: () => State) =>
    dispatch({
      type: 'GET_NAVIGATION_SUCCESS',
      payload: { ...getState().enums.backNavigation, ...changes },
    });
