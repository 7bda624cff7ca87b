import type { BackNavigation } from './rows';
import type { Dispatch, State } from './store';

/** Stores what the user did on a screen that is about to close, for the screen below it. */
export const getBackNavigation =
  (changes: BackNavigation) => (dispatch: Dispatch, getState: () => State) =>
    dispatch({
      type: 'GET_NAVIGATION_SUCCESS',
      payload: { ...getState().enums.backNavigation, ...changes },
    });
