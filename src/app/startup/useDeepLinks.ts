import { useEffect, useState } from 'react';
import { useStore } from 'react-redux';
import { fillPlaceholders } from '@/localization/fillPlaceholders';
import { t } from '@/localization/i18n';
import { alert } from '@/platform/alert';
import { links } from '@/platform/incomingAndOutgoingLinks';
import { navigation } from '@/screens/navigation';
import { type State, useAppDispatch, useAppSelector } from '@/store/store';
import { forceSignOut } from './forceSignOut';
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

  useEffect(() => links.onOpen((link) => setTarget((now) => parseDeepLink(link) ?? now)), []);

  useEffect(() => {
    if (!target || signedIn) return;
    navigation.reset({ routes: [{ name: target.screen, params: target.params }] });
    setTarget(undefined);
  }, [target, signedIn]);

  // The question appears once, even if the user taps further links before answering it.
  const mustSignOut = signedIn && target !== undefined;
  useEffect(() => {
    if (!mustSignOut) return;
    const dismiss = () => setTarget(undefined);
    // The link may be for the same user, for example if the ranch's owner has invited the user again.
    // So the phone keeps unsent records.
    const signOutAndContinue = () => dispatch(forceSignOut()).catch(dismiss);
    alert(t('SIGN_OUT'), fillPlaceholders(t('SIGNED_IN_AS'), getState().user.userInfo?.email), [
      { text: t('CANCEL'), onPress: dismiss },
      { text: t('SIGN_OUT'), onPress: signOutAndContinue },
    ]);
  }, [mustSignOut, dispatch, getState]);
}
