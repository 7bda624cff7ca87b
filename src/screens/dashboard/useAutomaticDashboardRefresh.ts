import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { resetHerdSelectionAndFilters } from '@/core/animals/animalSelection';
import { reloadDashboardFromDatabase } from '@/core/dashboard/reloadDashboardFromDatabase';
import { onReturnToApp } from '@/platform/returnToApp';
import { useAppDispatch, useAppSelector } from '@/store/store';

const REFRESH_MS = 60_000;
/**
 * How often the dashboard is refreshed during a sync. Refreshing more often would slow down the
 * sync.
 */
const REFRESH_DURING_SYNC_MS = 15_000;

/**
 * Refreshes the dashboard when the user opens it or returns to the app, after each sync, and every
 * minute.
 */
export function useAutomaticDashboardRefresh() {
  const dispatch = useAppDispatch();
  const isFocused = useIsFocused();
  const syncing = useAppSelector(({ sync }) => sync.loading);

  useEffect(() => {
    if (!isFocused) return;
    let active = true;
    let timer: ReturnType<typeof setTimeout>;
    // The waiting time until the next refresh starts only after all data was read. Otherwise, a
    // slow phone would read data all the time.
    const refresh = async () => {
      await dispatch(reloadDashboardFromDatabase());
      if (active) timer = setTimeout(refresh, syncing ? REFRESH_DURING_SYNC_MS : REFRESH_MS);
    };
    void refresh();
    const stopListening = onReturnToApp(() => void dispatch(reloadDashboardFromDatabase()));
    return () => {
      stopListening();
      active = false;
      clearTimeout(timer);
    };
  }, [isFocused, syncing, dispatch]);

  // Opening the dashboard clears the selection of animals and the filters of the herd list.
  useEffect(() => {
    if (isFocused) dispatch(resetHerdSelectionAndFilters());
  }, [isFocused, dispatch]);
}
