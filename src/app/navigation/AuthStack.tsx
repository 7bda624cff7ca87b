import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { routes } from '@/constants/routes';
import { signInScreens } from '@/screens/signIn/screens';
import { useAppSelector } from '@/store/store';

const Stack = createNativeStackNavigator();

/** What somebody sees who is not signed in: the introduction, until it was seen once. */
export function AuthStack() {
  const launchFirst = useAppSelector(({ user }) => user.launchFirst);
  return (
    <Stack.Navigator
      screenOptions={{ headerShown: false }}
      initialRouteName={launchFirst ? routes.Login : routes.OnBoarding}
    >
      {Object.entries(signInScreens).map(([route, component]) => (
        <Stack.Screen key={route} name={route} component={component} />
      ))}
    </Stack.Navigator>
  );
}
