import { EVENTS_WITH_WHOLE_RECORD } from '@/constants/analyticsEvents';
import { UISYNC } from '@/constants/sync';
import { database } from '@/database/database';
import { watermarks } from '@/database/pullWatermarks';
import { mixPanelPendingDataSync } from '@/services/analytics/sendStoredEvents';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import { isOnline } from '@/services/http/hasNetworkConnection';
import { createSessionCheck, SessionEndedError } from '@/services/session/sessionGuard';
import { createAsyncAction } from '@/store/asyncAction';
import type { Dispatch } from '@/store/store';
import { getLocalDateTime } from '@/utils/formatDates';
import { getCurrentUtcDateTime } from '@/utils/formatDatesForServer';
import { createAsyncQueue, singleFlight } from '@/utils/promises';
import { pullAllChanges } from './pullAllChanges';
import { findUnsentRecords, pushUnsentRecords } from './pushUnsentRecords';
import { reloadStoreFromDatabase } from './reloadStoreFromDatabase';

/**
 * Updates the time of the last sync that the app sends to the server, but only if the database
 * already contains such a time. Only databases that an older version of the app has created do.
 */
const updateLastSync = createAsyncAction('ADD_LAST_SYNC', async () => {
  if (!(await watermarks.get(UISYNC))) return undefined;
  return database.write(async (writer) => {
    await watermarks.set(writer, UISYNC, getCurrentUtcDateTime());
    return watermarks.get(UISYNC, writer);
  });
});

const showLoader = (on: boolean) => ({ type: 'SYNC_LOADER_SUCCESS', payload: on }) as const;

/**
 * Returns the Redux action that reports the result of a sync. If `toast` is true, the app also
 * shows a message, because the user has started the sync.
 */
const resultAction = (success: boolean, toast: boolean) =>
  success
    ? ({ type: 'SYNC_SUCCESS_SUCCESS', payload: { success, toast } } as const)
    : ({ type: 'SYNC_ERROR_SUCCESS', payload: { error: true, toast } } as const);

function trackSync(start: number) {
  const end = Date.now();
  getOffBoarding({
    eventName: EVENTS_WITH_WHOLE_RECORD.sync_request,
    eventDescription: {
      sync_duration: `Sync Completed in ${Math.trunc((end - start) / 1000)}  seconds`,
      sync_start_time: getLocalDateTime(start),
      sync_end_time: getLocalDateTime(end),
    },
  });
}

/**
 * Sends all unsent records, and then copies the lists with the new server ids into the Redux store,
 * because sent records refer to these ids.
 */
async function pushAndReloadLists(dispatch: Dispatch) {
  const result = await pushUnsentRecords();
  await dispatch(reloadStoreFromDatabase());
  return result;
}

const syncQueue = createAsyncQueue();

/**
 * Runs `work`, which is a sync or a part of one, while the app shows that a sync is running. If
 * another sync is running, waits for its end first. Returns false if `work` has failed or could not
 * send or download everything.
 */
const runWithLoader = (
  dispatch: Dispatch,
  toast: boolean,
  work: () => Promise<boolean | undefined>,
) =>
  syncQueue(async (): Promise<boolean> => {
    if (!(await isOnline())) {
      dispatch(resultAction(false, toast));
      return false;
    }
    dispatch(showLoader(true));
    let success: boolean | undefined = false;
    try {
      success = await work();
    } catch (error) {
      // The user has signed out during the sync, so nobody needs to know its result.
      if (error instanceof SessionEndedError) return false;
      console.warn('The sync has ended early', error);
    } finally {
      dispatch(showLoader(false));
    }
    if (success !== undefined) dispatch(resultAction(success, toast));
    void mixPanelPendingDataSync();
    return success !== false;
  });

/**
 * Syncs with the server: sends unsent records, downloads changes and shows them. If a sync is
 * already running, waits for its end.
 */
export const sync = singleFlight(async (dispatch: Dispatch, toast: boolean): Promise<void> => {
  const isCurrentSession = createSessionCheck();
  let start = 0;
  const success = await runWithLoader(dispatch, toast, async () => {
    start = Date.now();
    let pushResult = await pushUnsentRecords();
    // If the server's response to a new record was lost, sends the record again before downloading
    // changes. Otherwise the download would add the record a second time.
    if (pushResult instanceof Error) pushResult = await pushUnsentRecords();
    const isPulled = await pullAllChanges(dispatch);
    // Sends records again that the server has refused, because they may refer to records that the
    // server knows only now. Also sends records that the user has stored during the sync.
    if (pushResult === false || (pushResult === true && (await findUnsentRecords()).length > 0))
      pushResult = await pushAndReloadLists(dispatch);
    // The server may refuse a record for days, while the app exchanges all other records. The
    // dashboard shows separately that records were not sent.
    if (isPulled) dispatch({ type: 'SET_SYNC_TIME' });
    return pushResult === true && isPulled;
  });
  if (start && isCurrentSession()) trackSync(start);
  if (success) await dispatch(updateLastSync()).catch(console.warn);
});

/**
 * Sends all unsent records to the server without downloading changes. Returns whether all were
 * sent.
 */
export const pushWithoutPull = (dispatch: Dispatch, toast: boolean): Promise<boolean> =>
  runWithLoader(dispatch, toast, async () =>
    (await findUnsentRecords()).length > 0
      ? (await pushAndReloadLists(dispatch)) === true
      : undefined,
  );
