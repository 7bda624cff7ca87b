import { type ReactNode, Suspense } from 'react';
import { routes } from '@/constants/routes';
import { openRoute } from '@/screens/navigation';
import { Failsafe } from '../Failsafe';
import { ComingScreen } from './ComingScreen';
import type { ScreenRow } from './screens';

/** What a navigator registers for a row of the screen table. */
export function screenProps(row: ScreenRow, tab = false) {
  const { route, guard: Guard } = row;
  const content =
    'component' in row
      ? { component: row.component }
      : { children: () => <ComingScreen area={row.coming} tab={tab} /> };
  return {
    name: routes[route],
    layout: ({ children }: { children: ReactNode }) => (
      <Failsafe onLeave={() => openRoute('Dashboard')}>
        <Suspense fallback={null}>{Guard ? <Guard>{children}</Guard> : children}</Suspense>
      </Failsafe>
    ),
    ...content,
  };
}
