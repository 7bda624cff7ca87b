import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { useNow } from '@/components/hooks/useNow';
import { freshHerdList, isChoosing } from '@/core/animals/selection';
import { refreshDashboard } from '@/core/dashboard/refresh';
import { useAppDispatch, useAppSelector } from '@/store/store';

const MINUTE = 60_000;
/** The first herd may take minutes: it is seen growing. */
const SYNCING = 5_000;

/** Keeps the dashboard up to date while it is in sight: when somebody comes back to it, after each sync, with time. */
export function useRefresh() {
  const dispatch = useAppDispatch();
  const inSight = useIsFocused();
  const syncing = useAppSelector(({ sync }) => sync.loading);
  const now = useNow(syncing ? SYNCING : MINUTE);

  // biome-ignore lint/correctness/useExhaustiveDependencies: these tell when there may be news.
  useEffect(() => {
    if (inSight) void dispatch(refreshDashboard());
  }, [inSight, syncing, now, dispatch]);

  // Whoever is here has left the herd list, by whatever way, and chooses no animals any more.
  useEffect(() => {
    if (inSight) dispatch((_, getState) => isChoosing(getState()) && dispatch(freshHerdList()));
  }, [inSight, dispatch]);
}
