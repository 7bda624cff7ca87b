import { useEffect } from 'react';
import { useStore } from 'react-redux';
import { useOnline } from '@/store/hooks';
import { type State, useAppDispatch } from '@/store/store';
import { reloadStore } from '@/sync/reloadStore';
import { sync } from '@/sync/sync';

/**
 * Loads the stored data into the store at the start, and syncs whenever the device gets a
 * connection.
 */
export function useSyncOnConnection() {
  const dispatch = useAppDispatch();
  const { getState } = useStore<State>();
  const connected = useOnline();

  useEffect(() => {
    void dispatch(reloadStore());
  }, [dispatch]);

  useEffect(() => {
    if (!connected) return;
    let isSameConnection = true;
    // A sync that is still running has lost its previous connection, so another sync must follow.
    const wasInterrupted = getState().sync.loading;
    void sync(dispatch, false).then(() => {
      if (wasInterrupted && isSameConnection) void sync(dispatch, false);
    });
    return () => {
      isSameConnection = false;
    };
  }, [connected, dispatch, getState]);
}
