import { isOnline } from '@/services/http/client';
import { createSessionGuard } from '@/services/session/sessionGuard';
import type { Operation } from '@/store/actionTypes';
import { asyncAction } from '@/store/asyncAction';
import { buildAction, type OperationResult } from '@/store/payloads';
import type { Dispatch } from '@/store/store';

interface List<Item> {
  get(): Promise<Item[]>;
  pull(): Promise<void>;
}

/**
 * Returns an action that puts a list into the Redux store twice: at once from the local database,
 * and again after pulling it from the server (stale-while-revalidate).
 */
export function showThenRefresh<Item, Name extends Operation>(
  { get, pull }: List<Item>,
  operation: Name,
  payload: (rows: Item[]) => OperationResult<Name>,
) {
  const show = asyncAction(operation, get, { success: payload });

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
