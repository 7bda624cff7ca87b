import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { useDrawerStatus } from '@react-navigation/drawer';
import { useNavigationState } from '@react-navigation/native';
import { type ReactNode, useEffect, useRef } from 'react';
import { screenProps } from './screenProps';
import { tabs } from './screens';
import { TabBar } from './TabBar';

const Tab = createBottomTabNavigator();

/**
 * A tab that is left for another one forgets everything; each visit begins anew. Screens that open
 * over the tabs leave it as it stands.
 */
function Visited({ name, children }: { name: string; children: ReactNode }) {
  const shown = useNavigationState(({ routes, index }) => routes[index]?.name);
  return shown === name ? children : null;
}

export function HomeTabs() {
  const menu = useDrawerStatus();
  const menuNow = useRef(menu);
  useEffect(() => {
    menuNow.current = menu;
  }, [menu]);
  return (
    <Tab.Navigator
      screenOptions={{ headerShown: false }}
      screenLayout={({ children, route }) => <Visited name={route.name}>{children}</Visited>}
      tabBar={(props) => <TabBar {...props} />}
      UNSTABLE_router={(original) => ({
        // "Back" closes the open menu and leaves the tabs behind it alone.
        getStateForAction: (state, action, options) =>
          action.type === 'GO_BACK' && menuNow.current === 'open'
            ? null
            : original.getStateForAction(state, action, options),
      })}
    >
      {tabs.map((row) => (
        <Tab.Screen key={row.route} {...screenProps(row)} />
      ))}
    </Tab.Navigator>
  );
}
