import { useEffect, useRef } from 'react';
import { LoadingScreen } from '@/components/LoadingOverlay';
import { requestPersistentStorage } from '@/platform/requestPersistentStorage';
import { useIsFirstSync } from '@/store/ranchDataHooks';
import { prefetchScreens } from './navigation/lazyScreen';
import { MainNavigator } from './navigation/MainNavigator';
import { useLoadDataAndSyncOnConnection } from './startup/useLoadDataAndSyncOnConnection';
import { usePushNotificationTaps } from './startup/usePushNotificationTaps';

/**
 * Loads the code of all screens, and then the map library, which is half as large as all screens
 * together.
 */
async function preloadAllScreens() {
  await prefetchScreens();
  const { preloadMap } = await import('@/platform/maps');
  await preloadMap();
}

/**
 * After its start, the app waits for this time in milliseconds before it loads the code of further
 * screens, so that the first screen appears sooner.
 */
const PRELOAD_DELAY_MS = 3000;

/**
 * Loads the code of all screens in the background, so that users can open them without a connection
 * later. Waits for the end of the first sync, because on a slow connection the ranch's records are
 * more urgent.
 */
function usePreloadScreens() {
  const isFirstSync = useIsFirstSync();
  const hadFirstSync = useRef(false);
  useEffect(() => {
    if (isFirstSync) {
      hadFirstSync.current = true;
      return;
    }
    // If the code of a screen can't be loaded in the background, it is loaded when the user opens
    // the screen.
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
  useLoadDataAndSyncOnConnection();
  usePreloadScreens();
  useEffect(requestPersistentStorage, []);
  return (
    <>
      <MainNavigator />
      {openingPush && <LoadingScreen />}
    </>
  );
}
