import { useEffect, useRef } from 'react';
import { LoadingScreen } from '@/components/LoadingScreen';
import { browserPage } from '@/platform/browserPage';
import { useAppSelector } from '@/store/store';
import { prefetchScreens } from './navigation/lazyScreen';
import { MainNavigator } from './navigation/MainNavigator';
import { usePushNotificationTaps } from './startup/usePushNotificationTaps';
import { useSyncOnConnection } from './startup/useSyncOnConnection';

/**
 * Loads the code of all screens, and then the map library, which is half as large as all screens
 * together.
 */
async function preloadAllScreens() {
  await prefetchScreens();
  const { preloadMap } = await import('@/platform/maps');
  await preloadMap();
}

/** Delay after the start, so that the first screen appears before the other screens are loaded. */
const PRELOAD_DELAY_MS = 3000;

/**
 * Loads the code of all other screens, so that they can be opened without a connection later.
 * During the first sync this waits, because the ranch's records are more urgent on a slow
 * connection.
 */
function usePreloadScreens() {
  const isFirstSync = useAppSelector(({ sync }) => sync.loading && sync.lastSyncTime === '');
  const hadFirstSync = useRef(false);
  useEffect(() => {
    if (isFirstSync) {
      hadFirstSync.current = true;
      return;
    }
    // Screens that could not be loaded here are loaded when the user opens them.
    const timer = setTimeout(
      () => preloadAllScreens().catch(console.log),
      hadFirstSync.current ? 0 : PRELOAD_DELAY_MS,
    );
    return () => clearTimeout(timer);
  }, [isFirstSync]);
}

/** The app for signed-in users. Keeps the data in sync with the server. */
export function SignedInApp() {
  const openingPush = usePushNotificationTaps();
  useSyncOnConnection();
  usePreloadScreens();
  useEffect(browserPage.requestPersistentStorage, []);
  return (
    <>
      <MainNavigator />
      {openingPush && <LoadingScreen />}
    </>
  );
}
