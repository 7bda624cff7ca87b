import { isOnline } from '@/services/http/hasNetworkConnection';
import { createSessionGuard } from '@/services/session/sessionGuard';
import { buildAction, type OperationResult } from '@/store/actionPayloads';
import type { AsyncOperation } from '@/store/actionTypes';
import { createAsyncAction } from '@/store/asyncAction';
import type { Dispatch } from '@/store/store';

interface List<Item> {
  get(): Promise<Item[]>;
  pull(): Promise<void>;
}

/**
 * Returns an action that puts a list into the Redux store twice: at once from the local database,
 * and again after pulling it from the server (stale-while-revalidate).
 */
export function showListThenRefresh<Item, Name extends AsyncOperation>(
  { get, pull }: List<Item>,
  operation: Name,
  payload: (rows: Item[]) => OperationResult<Name>,
) {
  const show = createAsyncAction(operation, get, { success: payload });

  async function refresh(dispatch: Dispatch): Promise<void> {
    const stillSignedIn = createSessionGuard();
    if (!(await isOnline())) return;
    await pull();
    const rows = await get();
    stillSignedIn();
    dispatch(buildAction(`${operation}_SUCCESS`, payload(rows)));
  }

  return () => async (dispatch: Dispatch) => {
    const rows = await dispatch(show());
    void refresh(dispatch).catch(console.warn);
    return rows;
  };
}
