import { type ReactNode, Suspense, useEffect, useState } from 'react';
import { useScreenFocused } from '@/components/hooks/useScreenFocused';
import { LoadingScreen } from '@/components/LoadingOverlay';
import { InertWhenHidden } from '@/platform/keyboardNavigation';
import { WithOfflineCheck } from './WithOfflineCheck';

const INDICATOR_DELAY_MS = 300;

/**
 * Waits a moment before it shows the loading screen, so that the loading screen does not flash if
 * the code of a screen loads quickly.
 */
function DelayedLoadingScreen() {
  const [isLate, setIsLate] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setIsLate(true), INDICATOR_DELAY_MS);
    return () => clearTimeout(timer);
  }, []);
  return (
    isLate && (
      <WithOfflineCheck>
        <LoadingScreen />
      </WithOfflineCheck>
    )
  );
}

/**
 * Shows a loading screen until the code of a screen is loaded. Only the visible screen can be
 * reached with the keyboard.
 */
export function ScreenSuspense({ children }: { children: ReactNode }) {
  const isVisible = useScreenFocused();
  return (
    <InertWhenHidden hidden={!isVisible}>
      <Suspense fallback={<DelayedLoadingScreen />}>{children}</Suspense>
    </InertWhenHidden>
  );
}
