import { useEffect, useState } from 'react';
import { useStore } from 'react-redux';
import { signOutOnRequest } from '@/core/session/signOut';
import { fillPlaceholders } from '@/localization/fillPlaceholders';
import { t } from '@/localization/i18n';
import { alert } from '@/platform/alert';
import { links } from '@/platform/links';
import { navigation } from '@/screens/navigation';
import { type State, useAppDispatch, useAppSelector } from '@/store/store';
import { hasUnsentRecords } from '@/sync/push';
import { type DeepLinkTarget, parseDeepLink } from './deepLink';

/**
 * Mailed links lead to screens for people who are not signed in, with no way back to others. One that
 * is opened while somebody is asks them to sign out, and then leads on.
 */
export function useDeepLinks() {
  const { getState } = useStore<State>();
  const dispatch = useAppDispatch();
  const signedIn = useAppSelector(({ user }) => Boolean(user.token));
  const [target, setTarget] = useState<DeepLinkTarget>();

  useEffect(
    () =>
      links.onOpen((link, repeated) => {
        // Nobody is asked to sign out twice for a link that they may not have tapped again.
        if (repeated && getState().user.token) return;
        setTarget((now) => parseDeepLink(link) ?? now);
      }),
    [getState],
  );

  useEffect(() => {
    if (!target) return;
    const stay = () => setTarget(undefined);
    if (!signedIn) {
      navigation.reset({ routes: [{ name: target.screen, params: target.params }] });
      return stay();
    }
    const leave = async () => {
      await dispatch(signOutOnRequest());
      if (getState().user.token) stay();
    };
    void hasUnsentRecords().then((waits) => {
      const who = fillPlaceholders(t('SIGNED_IN_AS'), getState().user.userInfo?.email);
      alert(t('SIGN_OUT'), waits ? `${who}\n\n${t('UNSYNC_DATA_MESSAGE')}` : who, [
        { text: t('CANCEL'), onPress: stay },
        { text: t('SIGN_OUT'), onPress: leave },
      ]);
    });
  }, [target, signedIn, dispatch, getState]);
}
