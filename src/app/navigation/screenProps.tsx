import { type ReactNode, Suspense, useEffect, useState } from 'react';
import { LoadingScreen } from '@/components/LoadingScreen';
import { routes } from '@/constants/routes';
import { openRoute } from '@/screens/navigation';
import { Failsafe } from '../Failsafe';
import { Admitted } from './Admitted';
import type { ScreenRow } from './screens';
import { WithOfflineCheck } from './WithOfflineCheck';

const NOTICED_MS = 300;

/** A browser may still have to fetch the screen. One that is there in a moment says nothing of it. */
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

/** What a navigator registers for a row of the screen table. */
export function screenProps({ route, component, onlineTitle }: ScreenRow) {
  return {
    name: routes[route],
    component,
    layout: ({ children }: { children: ReactNode }) => (
      <Failsafe onLeave={() => openRoute('Dashboard')}>
        <Suspense fallback={<OnItsWay />}>
          <Admitted route={route}>
            {onlineTitle ? (
              <WithOfflineCheck title={onlineTitle}>{children}</WithOfflineCheck>
            ) : (
              children
            )}
          </Admitted>
        </Suspense>
      </Failsafe>
    ),
  };
}
