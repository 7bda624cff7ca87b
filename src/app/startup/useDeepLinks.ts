import { useEffect, useState } from 'react';
import { useStore } from 'react-redux';
import { signOutOrShowAlert } from '@/core/session/signOut';
import { fillPlaceholders } from '@/localization/fillPlaceholders';
import { t } from '@/localization/i18n';
import { alert } from '@/platform/alert';
import { links } from '@/platform/incomingAndOutgoingLinks';
import { navigation } from '@/screens/navigation';
import { type State, useAppDispatch, useAppSelector } from '@/store/store';
import { hasUnsentRecords } from '@/sync/pushUnsentRecords';
import { type DeepLinkTarget, parseDeepLink } from './parseDeepLink';

/**
 * Opens the screen for a link from an email, such as "reset password". These screens are only for
 * signed-out users, so the app asks a signed-in user to sign out first.
 */
export function useDeepLinks() {
  const { getState } = useStore<State>();
  const dispatch = useAppDispatch();
  const signedIn = useAppSelector(({ user }) => Boolean(user.token));
  const [target, setTarget] = useState<DeepLinkTarget>();

  useEffect(
    () =>
      links.onOpen((link, repeated) => {
        // If a user is signed in, ignores a link that the phone reports again, because the user may
        // not have tapped the link again.
        if (repeated && getState().user.token) return;
        setTarget((now) => parseDeepLink(link) ?? now);
      }),
    [getState],
  );

  useEffect(() => {
    if (!target) return;
    const dismiss = () => setTarget(undefined);
    if (!signedIn) {
      navigation.reset({ routes: [{ name: target.screen, params: target.params }] });
      return dismiss();
    }
    const signOutAndContinue = async () => {
      await dispatch(signOutOrShowAlert());
      if (getState().user.token) dismiss();
    };
    void hasUnsentRecords().then((hasUnsent) => {
      const signedInAs = fillPlaceholders(t('SIGNED_IN_AS'), getState().user.userInfo?.email);
      alert(
        t('SIGN_OUT'),
        hasUnsent ? `${signedInAs}\n\n${t('UNSYNC_DATA_MESSAGE')}` : signedInAs,
        [
          { text: t('CANCEL'), onPress: dismiss },
          { text: t('SIGN_OUT'), onPress: signOutAndContinue },
        ],
      );
    });
  }, [target, signedIn, dispatch, getState]);
}
