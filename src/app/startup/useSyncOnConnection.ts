import { useEffect } from 'react';
import { useStore } from 'react-redux';
import { useOnline } from '@/store/hooks';
import { type State, useAppDispatch } from '@/store/store';
import { reloadStore } from '@/sync/reloadStore';
import { sync } from '@/sync/sync';

/** A signed-in user sees what the phone remembers, and each new connection brings a sync. */
export function useSyncOnConnection() {
  const dispatch = useAppDispatch();
  const { getState } = useStore<State>();
  const connected = useOnline();

  useEffect(() => {
    void dispatch(reloadStore());
  }, [dispatch]);

  useEffect(() => {
    if (!connected) return;
    let lasts = true;
    // A run that is still under way began on the connection before, which cut it off.
    const cutOff = getState().sync.loading;
    void sync(dispatch, false).then(() => {
      if (cutOff && lasts) void sync(dispatch, false);
    });
    return () => {
      lasts = false;
    };
  }, [connected, dispatch, getState]);
}
