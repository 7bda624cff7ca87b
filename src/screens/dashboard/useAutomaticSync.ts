import { useEffect } from 'react';
import { hasAnyActivity } from '@/core/activities/readActivityHistory';
import { repeatInForeground } from '@/platform/returnToApp';
import { useOnline } from '@/store/ranchDataHooks';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { sync } from '@/sync/sync';
import { timeDifferenceMinutes } from '@/utils/dateArithmetic';

/**
 * The dashboard checks regularly whether a sync is due, and when the user returns to the app. This
 * is the time in milliseconds between two checks.
 */
const DEFAULT_AUTO_SYNC_TIMER = 300000;

/**
 * Returns whether `lastSyncTime` is more than five minutes ago. Also returns true if it is empty:
 * signing in starts the first sync, but this sync may have failed.
 */
export const isSyncDue = (lastSyncTime: string, now = new Date()) =>
  lastSyncTime === '' || timeDifferenceMinutes(now, lastSyncTime) > 5;

/** Starts a sync after each recorded activity, and regularly while the dashboard is open. */
export function useAutomaticSync() {
  const dispatch = useAppDispatch();
  const online = useOnline();
  const { loading, lastSyncTime } = useAppSelector((state) => state.sync);
  const activityMessage = useAppSelector(({ activity }) => activity.message);

  // After each sync, the waiting time until the next automatic sync starts again.
  useEffect(() => {
    if (!online || loading) return;
    return repeatInForeground(() => {
      if (isSyncDue(lastSyncTime)) void sync(dispatch, false);
    }, DEFAULT_AUTO_SYNC_TIMER);
  }, [online, loading, lastSyncTime, dispatch]);

  useEffect(() => {
    if (!online) return;
    // Also syncs if this phone has no activities at all, because another phone may have recorded
    // some.
    const needsSync = activityMessage
      ? Promise.resolve(true)
      : hasAnyActivity().then((any) => !any);
    needsSync.then((needed) => needed && void sync(dispatch, false)).catch(console.log);
  }, [online, activityMessage, dispatch]);
}
