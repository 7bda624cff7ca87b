import type { Operation } from './actionTypes';
import { buildAction, type OperationResult } from './payloads';
import type { Dispatch } from './store';

interface Options<Name extends Operation, Arguments extends unknown[], Made> {
  /** What the success brings to the slices; `{data: made}` unless said otherwise. */
  success: (made: Made, ...given: Arguments) => OperationResult<Name>;
}

type DataOf<Name extends Operation> = 'data' extends keyof NonNullable<OperationResult<Name>>
  ? NonNullable<OperationResult<Name>>['data']
  : never;

type Started<Arguments extends unknown[], Made> = (
  ...given: Arguments
) => (dispatch: Dispatch) => Promise<Made>;

/**
 * An operation as the slices see it: it starts, then succeeds with its result or fails with its
 * error. The caller gets the result, or the same error.
 */
export function asyncAction<
  Name extends Operation,
  Arguments extends unknown[],
  Made extends DataOf<Name>,
>(operation: Name, work: (...given: Arguments) => Promise<Made>): Started<Arguments, Made>;
export function asyncAction<Name extends Operation, Arguments extends unknown[], Made>(
  operation: Name,
  work: (...given: Arguments) => Promise<Made>,
  options: Options<Name, Arguments, Made>,
): Started<Arguments, Made>;
export function asyncAction<Name extends Operation, Arguments extends unknown[], Made>(
  operation: Name,
  work: (...given: Arguments) => Promise<Made>,
  options?: Options<Name, Arguments, Made>,
): Started<Arguments, Made> {
  return (...given) =>
    async (dispatch) => {
      dispatch(buildAction(`${operation}_REQUEST`));
      try {
        const made = await work(...given);
        const brought = options ? options.success(made, ...given) : { data: made };
        dispatch(buildAction(`${operation}_SUCCESS`, brought));
        return made;
      } catch (error) {
        dispatch(buildAction(`${operation}_FAILURE`, error));
        throw error;
      }
    };
}
