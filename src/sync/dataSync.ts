import { singleFlight } from '@/core/shared/singleFlight';
import { isOnline } from '@/services/http/client';
import type { Dispatch } from '@/store/store';
import { pullSyncData } from './pull';
import { pendingSyncDate, syncData } from './push';

const loader = (on: boolean) => ({ type: 'SYNC_LOADER_SUCCESS', payload: on }) as const;

/**
 * Sends what waits, then brings what has changed. Who asks during a run waits for its end. `toast`
 * says whether somebody is waiting to read how it went.
 */
export const dataSync = singleFlight(async (dispatch: Dispatch, toast: boolean): Promise<void> => {
  const failed = () => dispatch({ type: 'SYNC_ERROR_SUCCESS', payload: { error: true, toast } });
  if (!(await isOnline())) {
    failed();
    return;
  }
  dispatch(loader(true));
  try {
    const sent = (await pendingSyncDate()).length === 0 || (await syncData());
    await pullSyncData();
    if (sent) dispatch({ type: 'SYNC_SUCCESS_SUCCESS', payload: { success: true, toast } });
    else failed();
  } catch (error) {
    console.warn('The sync has ended early', error);
    failed();
  } finally {
    dispatch(loader(false));
  }
});
