import { NavigationContainer } from '@react-navigation/native';
import { Suspense, useEffect } from 'react';
import { LoadingScreen } from '@/components/LoadingScreen';
import { setDocumentLanguage } from '@/platform/documentLanguage';
import { network } from '@/platform/network';
import { navigation } from '@/screens/navigation';
import { type State, store, useAppDispatch, useAppSelector } from '@/store/store';
import { AuthStack, loadSignInScreens } from './navigation/AuthStack';
import { lazyScreen } from './navigation/lazyScreen';
import { linkingOptions } from './navigation/linkingOptions';
import { AppBanners } from './overlays/AppBanners';
import { offerUpdate } from './startup/offerUpdate';
import { useDeepLinks } from './startup/useDeepLinks';

/** Analytics count the time on a screen once it has settled. */
const SETTLED_MS = 1000;

const fetchSignedIn = async () => (await import('./SignedInApp')).SignedInApp;
const SignedIn = lazyScreen(fetchSignedIn);

const isSignedIn = ({ user }: State) => Boolean(user.token && user.userInfo);

/** Brings what is seen first, so that the picture of the start gives way to no empty page. */
export async function fetchFirst(): Promise<void> {
  const state = store.getState();
  if (isSignedIn(state)) await fetchSignedIn();
  else if (state.user.launchFirst) await loadSignInScreens();
}

export function App() {
  const dispatch = useAppDispatch();
  const signedIn = useAppSelector(isSignedIn);
  const locale = useAppSelector(({ user }) => user.language?.locale);
  useDeepLinks();
  useEffect(
    () => network.onChange((data) => dispatch({ type: 'NETWORK_SUCCESS', payload: { data } })),
    [dispatch],
  );
  useEffect(() => {
    void offerUpdate();
  }, []);
  useEffect(() => {
    // What follows the introduction comes while somebody reads it.
    if (!signedIn) loadSignInScreens().then(fetchSignedIn).catch(console.warn);
  }, [signedIn]);

  useEffect(() => {
    if (locale) setDocumentLanguage(locale);
  }, [locale]);

  const startCounting = () =>
    setTimeout(() => dispatch({ type: 'SET_START_TIME', payload: Date.now() }), SETTLED_MS);

  return (
    <NavigationContainer
      ref={navigation}
      linking={linkingOptions}
      documentTitle={{ formatter: () => 'Ranch Records' }}
      onStateChange={startCounting}
    >
      <AppBanners>
        <Suspense fallback={<LoadingScreen />}>{signedIn ? <SignedIn /> : <AuthStack />}</Suspense>
      </AppBanners>
    </NavigationContainer>
  );
}
