import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { routes } from '@/constants/routes';
import { ComingScreen } from './ComingScreen';

const Tab = createBottomTabNavigator();

const tabs = [
  routes.Dashboard,
  routes.Cattle,
  routes.Activities,
  routes.Timeline,
  routes.Notification,
];

export function HomeTabs() {
  return (
    <Tab.Navigator screenOptions={{ headerShown: false, popToTopOnBlur: true }}>
      {tabs.map((name) => (
        <Tab.Screen key={name} name={name} component={ComingScreen} />
      ))}
    </Tab.Navigator>
  );
}
