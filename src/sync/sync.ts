import { RECORD_EVENTS } from '@/constants/analyticsEvents';
import { singleFlight } from '@/core/shared/singleFlight';
import { getOffBoarding } from '@/services/analytics/events';
import { mixPanelPendingDataSync } from '@/services/analytics/trackEvent';
import { isOnline } from '@/services/http/client';
import { createSessionCheck, SessionEnded } from '@/services/session/sessionGuard';
import type { Dispatch } from '@/store/store';
import { getLocalDateTime } from '@/utils/dates';
import { createTaskQueue } from '@/utils/taskQueue';
import { updateLastSync } from './lastSync';
import { pullAllChanges } from './pull';
import { findUnsentRecords, pushPendingRecords } from './push';

const showLoader = (on: boolean) => ({ type: 'SYNC_LOADER_SUCCESS', payload: on }) as const;

/**
 * Returns the action that reports the result of a sync. `toast` is true if the user has started the
 * sync and expects a message.
 */
const resultAction = (success: boolean, toast: boolean) =>
  success
    ? ({ type: 'SYNC_SUCCESS_SUCCESS', payload: { success, toast } } as const)
    : ({ type: 'SYNC_ERROR_SUCCESS', payload: { error: true, toast } } as const);

function trackSync(start: number) {
  const end = Date.now();
  getOffBoarding({
    eventName: RECORD_EVENTS.sync_request,
    eventDescription: {
      sync_duration: `Sync Completed in ${Math.trunc((end - start) / 1000)}  seconds`,
      sync_start_time: getLocalDateTime(start),
      sync_end_time: getLocalDateTime(end),
    },
  });
}

const syncQueue = createTaskQueue();

/**
 * Runs `work` with the loading indicator, one call after the other. `work` returns false if it was
 * incomplete, and `undefined` if there was nothing to do. Returns false if the work failed or was
 * incomplete.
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
      // The user signed out during the sync, so its result does not matter.
      if (error instanceof SessionEnded) return false;
      console.warn('The sync has ended early', error);
    } finally {
      dispatch(showLoader(false));
    }
    if (success !== undefined) dispatch(resultAction(success, toast));
    void mixPanelPendingDataSync();
    return success !== false;
  });

/**
 * Pushes pending records, pulls changes and updates the store. Calls made during a sync wait for
 * its end.
 */
export const sync = singleFlight(async (dispatch: Dispatch, toast: boolean): Promise<void> => {
  const isCurrentSession = createSessionCheck();
  let start = 0;
  const success = await runWithLoader(dispatch, toast, async () => {
    start = Date.now();
    let pushResult = await pushPendingRecords();
    // Pushes again if a response was lost. Otherwise the pull would add the same records a second
    // time.
    if (pushResult === undefined) pushResult = await pushPendingRecords();
    const isPulled = await pullAllChanges(dispatch);
    // Pushes again if records were rejected, because they may refer to records that are known now,
    // or if the user has stored new records meanwhile.
    if (pushResult === false || (pushResult && (await findUnsentRecords()).length > 0))
      pushResult = await pushPendingRecords();
    return pushResult === true && isPulled;
  });
  if (start && isCurrentSession()) trackSync(start);
  if (success) await dispatch(updateLastSync()).catch(console.warn);
});

/** Pushes pending records without a pull. Returns whether all were sent. */
export const pushNow = (dispatch: Dispatch, toast: boolean): Promise<boolean> =>
  runWithLoader(dispatch, toast, async () =>
    (await findUnsentRecords()).length > 0 ? (await pushPendingRecords()) === true : undefined,
  );
