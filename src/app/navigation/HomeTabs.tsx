import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { useDrawerStatus } from '@react-navigation/drawer';
import { createContext, type ReactNode, useContext, useEffect, useRef } from 'react';
import { HasTabBarContext } from '@/components/Screen';
import { screenProps } from './screenProps';
import { tabs } from './screens';
import { TabBar } from './TabBar';

const Tab = createBottomTabNavigator();
const Shown = createContext<string | undefined>(undefined);

/**
 * A tab that is left for another one forgets everything; each visit begins anew. Screens that open
 * over the tabs leave it as it stands.
 */
function Visited({ name, children }: { name: string; children: ReactNode }) {
  return useContext(Shown) === name ? children : null;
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
      layout={({ state, children }) => (
        <HasTabBarContext value={true}>
          <Shown value={state.routes[state.index]?.name}>{children}</Shown>
        </HasTabBarContext>
      )}
      tabBar={(props) => <TabBar {...props} />}
      UNSTABLE_router={(original) => ({
        // "Back" closes the open menu and leaves the tabs behind it alone.
        getStateForAction: (state, action, options) =>
          action.type === 'GO_BACK' && menuNow.current === 'open'
            ? null
            : original.getStateForAction(state, action, options),
      })}
    >
      {tabs.map((row) => {
        const { layout, ...screen } = screenProps(row);
        return (
          <Tab.Screen
            key={row.route}
            {...screen}
            layout={({ children }) => <Visited name={screen.name}>{layout({ children })}</Visited>}
          />
        );
      })}
    </Tab.Navigator>
  );
}
