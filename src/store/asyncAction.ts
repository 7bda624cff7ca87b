import { ACTION_TYPES, type Operation } from './actionTypes';
import type { Dispatch, State } from './store';

interface Options<Arguments extends unknown[], Result> {
  /** What the success brings to the slices; `{data: result}` unless said otherwise. */
  success?: (result: Result, ...given: Arguments) => unknown;
  /** What the request brings; nothing unless said otherwise. */
  request?: (...given: Arguments) => unknown;
}

/**
 * An operation as the slices see it: it starts, then succeeds with its result or fails with its
 * error. The caller gets the result, or the same error.
 */
export function asyncAction<Arguments extends unknown[], Result>(
  operation: Operation,
  work: (...given: Arguments) => Promise<Result>,
  { success, request }: Options<Arguments, Result> = {},
) {
  return (...given: Arguments) =>
    async (dispatch: Dispatch, _getState?: () => State): Promise<Result> => {
      dispatch({ type: ACTION_TYPES[`${operation}_REQUEST`], payload: request?.(...given) });
      try {
        const result = await work(...given);
        dispatch({
          type: ACTION_TYPES[`${operation}_SUCCESS`],
          payload: success ? success(result, ...given) : { data: result },
        });
        return result;
      } catch (error) {
        dispatch({ type: ACTION_TYPES[`${operation}_FAILURE`], payload: error });
        throw error;
      }
    };
}
