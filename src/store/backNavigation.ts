import type { BackNavigation } from './rows';
import type { Dispatch, State } from './store';

/** Tells the screen that somebody returns to what was done here. */
export const getBackNavigation =
  (news: BackNavigation) => (dispatch: Dispatch, getState: () => State) =>
    dispatch({
      type: 'GET_NAVIGATION_SUCCESS',
      payload: { ...getState().enums.backNavigation, ...news },
    });
