import type { ReactNode } from 'react';
import { openRoute } from '@/screens/navigation';
import { routes } from '@/screens/routes';
import { ErrorBoundary } from '../ErrorBoundary';
import { PermissionGuard } from './PermissionGuard';
import { ScreenSuspense } from './ScreenSuspense';
import type { ScreenDefinition } from './tabsMenuAndOtherScreens';
import { WithOfflineCheck } from './WithOfflineCheck';

/** Returns the props with which the navigation library registers a screen. */
export function getScreenRegistrationProps({ route, component, onlineTitle }: ScreenDefinition) {
  return {
    name: routes[route],
    component,
    layout: ({ children }: { children: ReactNode }) => (
      <ErrorBoundary onLeave={() => openRoute('Dashboard')}>
        <ScreenSuspense>
          <PermissionGuard route={route}>
            {onlineTitle ? (
              <WithOfflineCheck title={onlineTitle}>{children}</WithOfflineCheck>
            ) : (
              children
            )}
          </PermissionGuard>
        </ScreenSuspense>
      </ErrorBoundary>
    ),
  };
}
