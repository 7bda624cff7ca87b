import { useEffect, useRef } from 'react';
import { LoadingScreen } from '@/components/LoadingScreen';
import { browserPage } from '@/platform/browserPage';
import { useAppSelector } from '@/store/store';
import { prefetchScreens } from './navigation/lazyScreen';
import { MainNavigator } from './navigation/MainNavigator';
import { usePushNotificationTaps } from './startup/usePushNotificationTaps';
import { useSyncOnConnection } from './startup/useSyncOnConnection';

/** Every screen, and then the map, which weighs as much as half of them. */
async function fetchAll() {
  await prefetchScreens();
  const { preloadMap } = await import('@/platform/maps');
  await preloadMap();
}

/** The first screen is drawn by then. */
const IN_USE_MS = 3000;

/**
 * Brings the screens that nobody has opened yet. The ranch's records go first on a weak line; right
 * after them the screens follow, for whoever then walks out of reach.
 */
function useRest() {
  const arriving = useAppSelector(({ sync }) => sync.loading && sync.lastSyncTime === '');
  const arrived = useRef(false);
  useEffect(() => {
    if (arriving) {
      arrived.current = true;
      return;
    }
    // Without a connection they come when they are opened.
    const timer = setTimeout(() => fetchAll().catch(console.log), arrived.current ? 0 : IN_USE_MS);
    return () => clearTimeout(timer);
  }, [arriving]);
}

/** The application of a ranch: its screens, kept in step with the back end. */
export function SignedInApp() {
  const openingPush = usePushNotificationTaps();
  useSyncOnConnection();
  useRest();
  useEffect(browserPage.requestPersistentStorage, []);
  return (
    <>
      <MainNavigator />
      {openingPush && <LoadingScreen />}
    </>
  );
}
