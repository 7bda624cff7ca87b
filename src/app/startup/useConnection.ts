import { useEffect } from 'react';
import { useStore } from 'react-redux';
import { network } from '@/platform/network';
import { useOnline } from '@/store/hooks';
import { type State, useAppDispatch, useAppSelector } from '@/store/store';
import { fillStore } from '@/sync/fillStore';
import { sync } from '@/sync/sync';

/**
 * Keeps the store in step with the connection. A signed-in user sees what the phone remembers, and
 * each new connection brings a sync.
 */
export function useConnection() {
  const dispatch = useAppDispatch();
  const { getState } = useStore<State>();
  const connected = useOnline();
  const signedIn = useAppSelector(({ user }) => Boolean(user.token));

  useEffect(
    () => network.onChange((data) => dispatch({ type: 'NETWORK_SUCCESS', payload: { data } })),
    [dispatch],
  );

  useEffect(() => {
    if (signedIn) void dispatch(fillStore());
  }, [signedIn, dispatch]);

  useEffect(() => {
    if (!signedIn || !connected) return;
    let lasts = true;
    // A run that is still under way began on the connection before, which cut it off.
    const cutOff = getState().sync.loading;
    void sync(dispatch, false).then(() => {
      if (cutOff && lasts) void sync(dispatch, false);
    });
    return () => {
      lasts = false;
    };
  }, [signedIn, connected, dispatch, getState]);
}
