import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { isSelecting, resetHerdList } from '@/core/animals/selection';
import { refreshDashboard } from '@/core/dashboard/refresh';
import { useAppDispatch, useAppSelector } from '@/store/store';

const MINUTE = 60_000;
/** The first herd may take minutes: it is seen growing, but the sync has the phone for itself most of the time. */
const SYNCING = 15_000;

/** Keeps the dashboard up to date while it is in sight: when somebody comes back to it, after each sync, with time. */
export function useDashboardRefresh() {
  const dispatch = useAppDispatch();
  const inSight = useIsFocused();
  const syncing = useAppSelector(({ sync }) => sync.loading);

  useEffect(() => {
    if (!inSight) return;
    let stays = true;
    let timer: ReturnType<typeof setTimeout>;
    // The rest begins when everything is read, so that a slow phone gets one, too.
    const refresh = async () => {
      await dispatch(refreshDashboard());
      if (stays) timer = setTimeout(refresh, syncing ? SYNCING : MINUTE);
    };
    void refresh();
    return () => {
      stays = false;
      clearTimeout(timer);
    };
  }, [inSight, syncing, dispatch]);

  // Whoever is here has left the herd list, by whatever way, and chooses no animals any more.
  useEffect(() => {
    if (inSight) dispatch((_, getState) => isSelecting(getState()) && dispatch(resetHerdList()));
  }, [inSight, dispatch]);
}
