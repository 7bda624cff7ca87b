import { useEffect } from 'react';
import { LoadingScreen } from '@/components/LoadingScreen';
import { useAppSelector } from '@/store/store';
import { fetchRest } from './navigation/later';
import { MainNavigator } from './navigation/MainNavigator';
import { useConnection } from './startup/useConnection';
import { usePushTaps } from './startup/usePushTaps';

const IN_USE_MS = 3000;

/** Brings the screens that nobody has opened yet; the ranch's records go first on a weak line. */
function useRest() {
  const arriving = useAppSelector(({ sync }) => sync.loading && sync.lastSyncTime === '');
  useEffect(() => {
    if (arriving) return;
    const timer = setTimeout(fetchRest, IN_USE_MS);
    return () => clearTimeout(timer);
  }, [arriving]);
}

/** The application of a ranch: its screens, kept in step with the back end. */
export function SignedIn() {
  const openingPush = usePushTaps();
  useConnection();
  useRest();
  return (
    <>
      <MainNavigator />
      {openingPush && <LoadingScreen />}
    </>
  );
}
