import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { useDrawerStatus } from '@react-navigation/drawer';
import { createContext, type ReactNode, useContext, useEffect, useRef } from 'react';
import { HasTabBarContext } from '@/components/Screen';
import { getScreenRegistrationProps } from './screenRegistrationProps';
import { TabBar } from './TabBar';
import { homeTabs } from './tabsMenuAndOtherScreens';

const Tab = createBottomTabNavigator();
const CurrentTab = createContext<string | undefined>(undefined);

/**
 * Discards the screen of a tab when the user switches to another tab, so that the tab starts with a
 * new screen next time. If another screen only covers the tabs, the screen of the tab is kept.
 */
function CurrentTabOnly({ name, children }: { name: string; children: ReactNode }) {
  return useContext(CurrentTab) === name ? children : null;
}

export function HomeTabs() {
  const menu = useDrawerStatus();
  const menuStatus = useRef(menu);
  useEffect(() => {
    menuStatus.current = menu;
  }, [menu]);
  return (
    <Tab.Navigator
      screenOptions={{ headerShown: false }}
      layout={({ state, children }) => (
        <HasTabBarContext value={true}>
          <CurrentTab value={state.routes[state.index]?.name}>{children}</CurrentTab>
        </HasTabBarContext>
      )}
      tabBar={(props) => <TabBar {...props} />}
      UNSTABLE_router={(original) => ({
        // If the menu is open, the back button closes only the menu and does not also switch the
        // tab.
        getStateForAction: (state, action, options) =>
          action.type === 'GO_BACK' && menuStatus.current === 'open'
            ? null
            : original.getStateForAction(state, action, options),
      })}
    >
      {homeTabs.map((row) => {
        const { layout, ...screen } = getScreenRegistrationProps(row);
        return (
          <Tab.Screen
            key={row.route}
            {...screen}
            layout={({ children }) => (
              <CurrentTabOnly name={screen.name}>{layout({ children })}</CurrentTabOnly>
            )}
          />
        );
      })}
    </Tab.Navigator>
  );
}
