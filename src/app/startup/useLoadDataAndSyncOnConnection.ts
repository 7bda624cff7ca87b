import { useEffect } from 'react';
import { useStore } from 'react-redux';
import { useOnline } from '@/store/ranchDataHooks';
import { type State, useAppDispatch } from '@/store/store';
import { reloadStoreFromDatabase } from '@/sync/reloadStoreFromDatabase';
import { sync } from '@/sync/sync';

/**
 * Copies the data from the database into the Redux store when the app starts, and syncs with the
 * server whenever the device gets a connection.
 */
export function useLoadDataAndSyncOnConnection() {
  const dispatch = useAppDispatch();
  const { getState } = useStore<State>();
  const connected = useOnline();

  useEffect(() => {
    void dispatch(reloadStoreFromDatabase());
  }, [dispatch]);

  useEffect(() => {
    if (!connected) return;
    let isSameConnection = true;
    // If a sync is still running, it began on the connection that was lost and will fail. Another
    // sync must therefore follow.
    const wasInterrupted = getState().sync.loading;
    void sync(dispatch, false).then(() => {
      if (wasInterrupted && isSameConnection) void sync(dispatch, false);
    });
    return () => {
      isSameConnection = false;
    };
  }, [connected, dispatch, getState]);
}
