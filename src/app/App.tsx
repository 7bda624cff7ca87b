import { NavigationContainer } from '@react-navigation/native';
import { Suspense, useEffect } from 'react';
import { LoadingScreen } from '@/components/LoadingOverlay';
import { setDocumentLanguage } from '@/platform/documentLanguage';
import { network } from '@/platform/network';
import { connectNavigation } from '@/screens/navigation';
import { type State, store, useAppDispatch, useAppSelector } from '@/store/store';
import { AuthStack, loadSignInScreens } from './navigation/AuthStack';
import { browserAddressesOfScreens } from './navigation/browserAddressesOfScreens';
import { lazyScreen } from './navigation/lazyScreen';
import { AppBanners } from './overlays/AppBanners';
import { offerUpdate } from './startup/offerUpdate';
import { useDeepLinks } from './startup/useDeepLinks';

/**
 * Time in milliseconds between opening a screen and starting to measure how long the user stays on
 * it.
 */
const MEASURE_DELAY_MS = 1000;

const loadSignedInApp = async () => (await import('./SignedInApp')).SignedInApp;
const LazySignedInApp = lazyScreen(loadSignedInApp);

const isSignedIn = ({ user }: State) => Boolean(user.token && user.userInfo);

/** Loads the code of the first screen, so that no empty page appears after the splash screen. */
export async function preloadFirstScreen(): Promise<void> {
  const state = store.getState();
  if (isSignedIn(state)) await loadSignedInApp();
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
    // Loads the code of the sign-in screens while the user reads the introduction.
    if (!signedIn) loadSignInScreens().then(loadSignedInApp).catch(console.warn);
  }, [signedIn]);

  useEffect(() => {
    if (locale) setDocumentLanguage(locale);
  }, [locale]);

  const measureScreenTime = () =>
    setTimeout(() => dispatch({ type: 'SET_START_TIME', payload: Date.now() }), MEASURE_DELAY_MS);

  return (
    <NavigationContainer
      ref={connectNavigation}
      linking={browserAddressesOfScreens}
      documentTitle={{ formatter: () => 'Ranch Records' }}
      onStateChange={measureScreenTime}
    >
      <AppBanners>
        <Suspense fallback={<LoadingScreen />}>
          {signedIn ? <LazySignedInApp /> : <AuthStack />}
        </Suspense>
      </AppBanners>
    </NavigationContainer>
  );
}
