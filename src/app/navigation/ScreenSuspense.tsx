import { type ReactNode, Suspense, useEffect, useState } from 'react';
import { useScreenFocused } from '@/components/hooks/useScreenFocused';
import { LoadingScreen } from '@/components/LoadingScreen';
import { ScreenLayer } from './ScreenLayer';
import { WithOfflineCheck } from './WithOfflineCheck';

const NOTICED_MS = 300;

/** One that is there in a moment says nothing of it. */
function OnItsWay() {
  const [late, setLate] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setLate(true), NOTICED_MS);
    return () => clearTimeout(timer);
  }, []);
  return (
    late && (
      <WithOfflineCheck>
        <LoadingScreen />
      </WithOfflineCheck>
    )
  );
}

/**
 * Holds a screen of a navigator, which a browser may still have to fetch. The one in sight has the
 * keyboard; nobody finds what it covers.
 */
export function ScreenSuspense({ children }: { children: ReactNode }) {
  const inSight = useScreenFocused();
  return (
    <ScreenLayer hidden={!inSight}>
      <Suspense fallback={<OnItsWay />}>{children}</Suspense>
    </ScreenLayer>
  );
}
