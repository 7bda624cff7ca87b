import {
  createDrawerNavigator,
  type DrawerNavigationOptions,
  useDrawerStatus,
} from '@react-navigation/drawer';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { type ReactNode, Suspense } from 'react';
import { BannerContext } from '@/components/BannerContext';
import { ROLE } from '@/constants/serverIds';
import { routes } from '@/screens/routes';
import { type State, useAppSelector } from '@/store/store';
import { DrawerContent } from './DrawerContent';
import { HomeTabs } from './HomeTabs';
import { lazyScreen } from './lazyScreen';
import { ScreenLayer } from './ScreenLayer';
import { ScreenSuspense } from './ScreenSuspense';
import { screenProps } from './screenProps';
import { screens } from './screens';

const Stack = createNativeStackNavigator();
const Drawer = createDrawerNavigator();

const drawerOptions: DrawerNavigationOptions = {
  headerShown: false,
  drawerType: 'back',
  drawerStyle: { width: '100%' },
  // The menu leaves nothing of the screen to press.
  overlayStyle: { display: 'none' },
};

/** The menu or what it covers. */
function Side({ menu, children }: { menu: 'open' | 'closed'; children: ReactNode }) {
  return <ScreenLayer hidden={useDrawerStatus() !== menu}>{children}</ScreenLayer>;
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
          <Side menu="open">
            <BannerContext value={null}>
              <DrawerContent {...props} />
            </BannerContext>
          </Side>
        )}
      >
        <Drawer.Screen
          name="HomeTab"
          component={HomeTabs}
          layout={({ children }) => <Side menu="closed">{children}</Side>}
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

/** Owners who signed up with Google or Apple haven't been asked for their ranch's name yet. */
const lacksRanch = ({ user: { userInfo, ranch } }: State) =>
  userInfo?.roleId === ROLE.OWNER && !ranch?.id && !userInfo.ranchName;

/** The signed-in application: the drawer with its tabs, and every other screen over them. */
export function MainNavigator() {
  const first = useAppSelector(lacksRanch) ? routes.AddRanch : 'Drawer';
  return (
    <Stack.Navigator screenOptions={{ headerShown: false }} initialRouteName={first}>
      <Stack.Screen
        name="Drawer"
        component={DrawerNavigator}
        layout={({ children }) => <ScreenSuspense>{children}</ScreenSuspense>}
      />
      {screens.map((row) => (
        <Stack.Screen key={row.route} {...screenProps(row)} />
      ))}
    </Stack.Navigator>
  );
}
