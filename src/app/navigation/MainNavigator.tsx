import {
  createDrawerNavigator,
  type DrawerNavigationOptions,
  useDrawerStatus,
} from '@react-navigation/drawer';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { DrawerContent } from './DrawerContent';
import { HomeTabs } from './HomeTabs';
import { screenProps } from './screenProps';
import { screens } from './screens';

const Stack = createNativeStackNavigator();
const Drawer = createDrawerNavigator();

const drawerOptions: DrawerNavigationOptions = {
  headerShown: false,
  drawerType: 'back',
  drawerStyle: { width: '100%' },
  overlayStyle: { backgroundColor: 'transparent' },
};

/** Of the menu and what it covers, the keyboard and screen readers find only the one in sight. */
function InSight({ drawer, children }: { drawer: 'open' | 'closed'; children: ReactNode }) {
  const hidden = useDrawerStatus() !== drawer;
  return (
    <View aria-hidden={hidden} {...{ inert: hidden }} style={styles.whole}>
      {children}
    </View>
  );
}

function DrawerNavigator() {
  return (
    <Drawer.Navigator
      screenOptions={drawerOptions}
      drawerContent={(props) => (
        <InSight drawer="open">
          <DrawerContent {...props} />
        </InSight>
      )}
    >
      <Drawer.Screen
        name="HomeTab"
        component={HomeTabs}
        layout={({ children }) => <InSight drawer="closed">{children}</InSight>}
      />
    </Drawer.Navigator>
  );
}

/** The signed-in application: the drawer with its tabs, and every other screen over them. */
export function MainNavigator() {
  return (
    <Stack.Navigator screenOptions={{ headerShown: false }}>
      <Stack.Screen name="Drawer" component={DrawerNavigator} />
      {screens.map((row) => (
        <Stack.Screen key={row.route} {...screenProps(row)} />
      ))}
    </Stack.Navigator>
  );
}

const styles = StyleSheet.create({ whole: { flex: 1 } });
