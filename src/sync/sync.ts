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

const loader = (on: boolean) => ({ type: 'SYNC_LOADER_SUCCESS', payload: on }) as const;

/** How a run went. `toast` says whether somebody is waiting to read it. */
const outcome = (success: boolean, toast: boolean) =>
  success
    ? ({ type: 'SYNC_SUCCESS_SUCCESS', payload: { success, toast } } as const)
    : ({ type: 'SYNC_ERROR_SUCCESS', payload: { error: true, toast } } as const);

function reportRun(start: number) {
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

const alone = createTaskQueue();

/**
 * One run at a time, with the loader on. False when it did not do all of its work; work that had
 * nothing to do gives nothing, and nothing is said about it.
 */
const run = (dispatch: Dispatch, toast: boolean, work: () => Promise<boolean | undefined>) =>
  alone(async (): Promise<boolean> => {
    if (!(await isOnline())) {
      dispatch(outcome(false, toast));
      return false;
    }
    dispatch(loader(true));
    let success: boolean | undefined = false;
    try {
      success = await work();
    } catch (error) {
      // Somebody else has signed in since; this run wasn't theirs.
      if (error instanceof SessionEnded) return false;
      console.warn('The sync has ended early', error);
    } finally {
      dispatch(loader(false));
    }
    if (success !== undefined) dispatch(outcome(success, toast));
    void mixPanelPendingDataSync();
    return success !== false;
  });

/**
 * Sends what waits, brings what has changed and shows it. Who asks during a run waits for its end.
 */
export const sync = singleFlight(async (dispatch: Dispatch, toast: boolean): Promise<void> => {
  const stillSignedIn = createSessionCheck();
  let start = 0;
  const success = await run(dispatch, toast, async () => {
    start = Date.now();
    let sent = await pushPendingRecords();
    // What arrived unheard would come back with the pull as a record of its own.
    if (sent === undefined) sent = await pushPendingRecords();
    const brought = await pullAllChanges(dispatch);
    // What was refused is taken now that the rest is known, or gone; or somebody has gone on working.
    if (sent === false || (sent && (await findUnsentRecords()).length > 0))
      sent = await pushPendingRecords();
    return sent === true && brought;
  });
  if (start && stillSignedIn()) reportRun(start);
  if (success) await dispatch(updateLastSync()).catch(console.warn);
});

/** Only sends what waits. True when nothing is left. */
export const pushNow = (dispatch: Dispatch, toast: boolean): Promise<boolean> =>
  run(dispatch, toast, async () =>
    (await findUnsentRecords()).length > 0 ? (await pushPendingRecords()) === true : undefined,
  );
