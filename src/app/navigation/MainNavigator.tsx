import {
  createDrawerNavigator,
  type DrawerNavigationOptions,
  useDrawerStatus,
} from '@react-navigation/drawer';
import {
  createNativeStackNavigator,
  type NativeStackNavigationOptions,
} from '@react-navigation/native-stack';
import { type ReactNode, Suspense } from 'react';
import { BannerContext } from '@/components/Banner';
import { ROLE } from '@/constants/userRolesAndPermissions';
import { InertWhenHidden } from '@/platform/keyboardNavigation';
import { routes } from '@/screens/routes';
import { type State, useAppSelector } from '@/store/store';
import { DrawerContent } from './DrawerContent';
import { HomeTabs } from './HomeTabs';
import { lazyScreen } from './lazyScreen';
import { ScreenSuspense } from './ScreenSuspense';
import { getScreenRegistrationProps } from './screenRegistrationProps';
import { screens } from './tabsMenuAndOtherScreens';

const Stack = createNativeStackNavigator();
const Drawer = createDrawerNavigator();

const stackOptions: NativeStackNavigationOptions = {
  headerShown: false,
  // Since iOS 26, a swipe to the right anywhere on a screen would close it, also in a map or the
  // calendar. A swipe from the edge still does.
  fullScreenGestureEnabled: false,
};

const drawerOptions: DrawerNavigationOptions = {
  headerShown: false,
  drawerType: 'back',
  drawerStyle: { width: '100%' },
  // The app's menu covers the whole screen, so there is no visible screen beside it that would have
  // to be darkened.
  overlayStyle: { display: 'none' },
};

/**
 * Contains either the app's menu or the tabs. While the menu is open, users can reach only the
 * menu. While it is closed, they can reach only the tabs.
 */
function DrawerLayer({
  activeWhen,
  children,
}: {
  activeWhen: 'open' | 'closed';
  children: ReactNode;
}) {
  return <InertWhenHidden hidden={useDrawerStatus() !== activeWhen}>{children}</InertWhenHidden>;
}

const Walkthrough = lazyScreen(
  async () => (await import('@/screens/walkthrough/Walkthrough')).Walkthrough,
);

function DrawerNavigator() {
  const isNew = useAppSelector(({ user }) => user.firstLogin);
  return (
    <>
      <Drawer.Navigator
        screenOptions={drawerOptions}
        drawerContent={(props) => (
          <DrawerLayer activeWhen="open">
            <BannerContext value={null}>
              <DrawerContent {...props} />
            </BannerContext>
          </DrawerLayer>
        )}
      >
        <Drawer.Screen
          name="HomeTab"
          component={HomeTabs}
          layout={({ children }) => <DrawerLayer activeWhen="closed">{children}</DrawerLayer>}
        />
      </Drawer.Navigator>
      {isNew && (
        <Suspense fallback={null}>
          <Walkthrough />
        </Suspense>
      )}
    </>
  );
}

/**
 * Returns true for owners who signed up with Google or Apple and have not yet entered the name of
 * their ranch.
 */
const lacksRanch = ({ user: { userInfo, ranch } }: State) =>
  userInfo?.roleId === ROLE.OWNER && !ranch?.id && !userInfo.ranchName;

/**
 * The screens for signed-in users: the tabs with the menu, and all other screens, which open above
 * them.
 */
export function MainNavigator() {
  const initialRoute = useAppSelector(lacksRanch) ? routes.AddRanch : 'Drawer';
  return (
    <Stack.Navigator screenOptions={stackOptions} initialRouteName={initialRoute}>
      <Stack.Screen
        name="Drawer"
        component={DrawerNavigator}
        layout={({ children }) => <ScreenSuspense>{children}</ScreenSuspense>}
      />
      {screens.map((row) => (
        <Stack.Screen key={row.route} {...getScreenRegistrationProps(row)} />
      ))}
    </Stack.Navigator>
  );
}
