import { buildAction, type OperationResult } from './actionPayloads';
import type { AsyncOperation } from './actionTypes';
import type { Dispatch } from './store';

interface Options<Name extends AsyncOperation, Arguments extends unknown[], Returned> {
  /**
   * Returns the payload of the Redux action `…_SUCCESS`. Without this function, the payload is `{
   * data: result }`.
   */
  success: (result: Returned, ...args: Arguments) => OperationResult<Name>;
}

type DataInPayload<Name extends AsyncOperation> = 'data' extends keyof NonNullable<
  OperationResult<Name>
>
  ? NonNullable<OperationResult<Name>>['data']
  : never;

type ThunkCreator<Arguments extends unknown[], Returned> = (
  ...args: Arguments
) => (dispatch: Dispatch) => Promise<Returned>;

/**
 * Returns a Redux action creator for an asynchronous operation, such as a request to the server. It
 * dispatches `…_REQUEST` at the start, and then `…_SUCCESS` with the result or `…_FAILURE` with the
 * error. Its caller gets the result or the error, too.
 */
export function createAsyncAction<
  Name extends AsyncOperation,
  Arguments extends unknown[],
  Returned extends DataInPayload<Name>,
>(
  operation: Name,
  work: (...args: Arguments) => Promise<Returned>,
): ThunkCreator<Arguments, Returned>;
export function createAsyncAction<
  Name extends AsyncOperation,
  Arguments extends unknown[],
  Returned,
>(
  operation: Name,
  work: (...args: Arguments) => Promise<Returned>,
  options: Options<Name, Arguments, Returned>,
): ThunkCreator<Arguments, Returned>;
export function createAsyncAction<
  Name extends AsyncOperation,
  Arguments extends unknown[],
  Returned,
>(
  operation: Name,
  work: (...args: Arguments) => Promise<Returned>,
  options?: Options<Name, Arguments, Returned>,
): ThunkCreator<Arguments, Returned> {
  return (...args) =>
    async (dispatch) => {
      dispatch(buildAction(`${operation}_REQUEST`));
      try {
        const result = await work(...args);
        const payload = options ? options.success(result, ...args) : { data: result };
        dispatch(buildAction(`${operation}_SUCCESS`, payload));
        return result;
      } catch (error) {
        dispatch(buildAction(`${operation}_FAILURE`, error));
        throw error;
      }
    };
}
