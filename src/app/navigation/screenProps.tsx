import type { ReactNode } from 'react';
import { openRoute } from '@/screens/navigation';
import { routes } from '@/screens/routes';
import { Failsafe } from '../Failsafe';
import { Admitted } from './Admitted';
import { Arriving } from './Arriving';
import type { ScreenRow } from './screens';
import { WithOfflineCheck } from './WithOfflineCheck';

/** What a navigator registers for a row of the screen table. */
export function screenProps({ route, component, onlineTitle }: ScreenRow) {
  return {
    name: routes[route],
    component,
    layout: ({ children }: { children: ReactNode }) => (
      <Failsafe onLeave={() => openRoute('Dashboard')}>
        <Arriving>
          <Admitted route={route}>
            {onlineTitle ? (
              <WithOfflineCheck title={onlineTitle}>{children}</WithOfflineCheck>
            ) : (
              children
            )}
          </Admitted>
        </Arriving>
      </Failsafe>
    ),
  };
}
