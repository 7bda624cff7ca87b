import { useEffect } from 'react';
import { useStore } from 'react-redux';
import { links } from '@/platform/links';
import { navigation } from '@/screens/navigation';
import type { State } from '@/store/store';
import { readDeepLink } from './deepLink';

/** Mailed links lead to screens for people who are not signed in, with no way back to others. */
export function useDeepLinks() {
  const { getState } = useStore<State>();
  useEffect(
    () =>
      links.onOpen((link) => {
        const target = readDeepLink(link);
        if (!target || getState().user.token) return;
        navigation.reset({ routes: [{ name: target.screen, params: target.params }] });
      }),
    [getState],
  );
}
