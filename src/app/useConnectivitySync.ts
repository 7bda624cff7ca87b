import { useEffect } from 'react';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { dataSync } from '@/sync/dataSync';

/** While somebody is signed in, each connection that comes brings a sync. */
export function useConnectivitySync() {
  const dispatch = useAppDispatch();
  const due = useAppSelector(({ network, user }) => network.isConnected && Boolean(user.token));
  useEffect(() => {
    if (due) void dataSync(dispatch, false);
  }, [due, dispatch]);
}
