import { NavigationContainer } from '@react-navigation/native';
import { useEffect } from 'react';
import { LoadingScreen } from '@/components/LoadingScreen';
import { tellLanguage } from '@/platform/pageLanguage';
import { navigation } from '@/screens/navigation';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { AuthStack } from './navigation/AuthStack';
import { addresses } from './navigation/addresses';
import { fetchRest } from './navigation/later';
import { MainNavigator } from './navigation/MainNavigator';
import { AppNotices } from './overlays/AppNotices';
import { offerUpdate } from './startup/offerUpdate';
import { useConnection } from './startup/useConnection';
import { useDeepLinks } from './startup/useDeepLinks';
import { usePushTaps } from './startup/usePushTaps';

/** Analytics count the time on a screen once it has settled. */
const SETTLED_MS = 1000;
const IN_USE_MS = 3000;

export function App() {
  const dispatch = useAppDispatch();
  const signedIn = useAppSelector(({ user }) => Boolean(user.token && user.userInfo));
  const locale = useAppSelector(({ user }) => user.language?.locale);
  const openingPush = usePushTaps();
  useConnection();
  useDeepLinks();
  useEffect(() => {
    void offerUpdate();
    const timer = setTimeout(fetchRest, IN_USE_MS);
    return () => clearTimeout(timer);
  }, []);

  useEffect(() => {
    if (locale) tellLanguage(locale);
  }, [locale]);

  const startCounting = () =>
    setTimeout(() => dispatch({ type: 'SET_START_TIME', payload: Date.now() }), SETTLED_MS);

  return (
    <NavigationContainer
      ref={navigation}
      linking={addresses}
      documentTitle={{ formatter: () => 'Ranch Records' }}
      onStateChange={startCounting}
    >
      <AppNotices>{signedIn ? <MainNavigator /> : <AuthStack />}</AppNotices>
      {openingPush && <LoadingScreen />}
    </NavigationContainer>
  );
}
