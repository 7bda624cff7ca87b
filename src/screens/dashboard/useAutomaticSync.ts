import { useEffect } from 'react';
import { DEFAULT_AUTO_SYNC_TIMER } from '@/constants/appConstants';
import { hasActivities } from '@/core/activities/history';
import { useOnline } from '@/store/hooks';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { sync } from '@/sync/sync';
import { timeDifferenceMinutes } from '@/utils/dates';

/** Only once a sync has succeeded: the first one is started by the sign-in. */
export const isSyncDue = (lastSyncTime: string, now = new Date()) =>
  timeDifferenceMinutes(now, lastSyncTime) > 5;

/** While the dashboard is the open tab, what was recorded goes out at once, and news comes by itself. */
export function useAutomaticSync() {
  const dispatch = useAppDispatch();
  const online = useOnline();
  const { loading, lastSyncTime } = useAppSelector((state) => state.sync);
  const recorded = useAppSelector(({ activity }) => activity.message);

  // Each sync begins the wait anew.
  useEffect(() => {
    if (!online || loading) return;
    const timer = setInterval(() => {
      if (isSyncDue(lastSyncTime)) void sync(dispatch, false);
    }, DEFAULT_AUTO_SYNC_TIMER);
    return () => clearInterval(timer);
  }, [online, loading, lastSyncTime, dispatch]);

  useEffect(() => {
    if (!online) return;
    // Where nothing was ever recorded, another phone may have begun.
    const wanted = recorded ? Promise.resolve(true) : hasActivities().then((any) => !any);
    wanted.then((wanted) => wanted && void sync(dispatch, false)).catch(console.log);
  }, [online, recorded, dispatch]);
}
