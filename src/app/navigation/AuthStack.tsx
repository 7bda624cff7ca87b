import { createNativeStackNavigator } from '@react-navigation/native-stack';
import type { ComponentType } from 'react';
import { routes } from '@/screens/routes';
import { OnBoardingScreen } from '@/screens/signIn/OnBoardingScreen';
import type { signInScreens } from '@/screens/signIn/signInScreens';
import { useAppSelector } from '@/store/store';
import { lazyScreen } from './lazyScreen';
import { ScreenSuspense } from './ScreenSuspense';

const Stack = createNativeStackNavigator();

type Name = keyof typeof signInScreens;

export const loadSignInScreens = async () =>
  (await import('@/screens/signIn/signInScreens')).signInScreens;
const fetched = (name: Name) => lazyScreen(async () => (await loadSignInScreens())[name]);

/** Newcomers see the introduction first, and the rest comes while they do. */
const screens: Record<Name, ComponentType> = {
  OnBoarding: OnBoardingScreen,
  Login: fetched('Login'),
  Signup: fetched('Signup'),
  WorkerSignup: fetched('WorkerSignup'),
  ForgotPassword: fetched('ForgotPassword'),
  ResetPassword: fetched('ResetPassword'),
  PostConfirmation: fetched('PostConfirmation'),
  HelpIsOnWay: fetched('HelpIsOnWay'),
  CongratulationsScreen: fetched('CongratulationsScreen'),
};

/** What somebody sees who is not signed in: the introduction, until it was seen once. */
export function AuthStack() {
  const launchFirst = useAppSelector(({ user }) => user.launchFirst);
  return (
    <Stack.Navigator
      screenOptions={{ headerShown: false }}
      screenLayout={({ children }) => <ScreenSuspense>{children}</ScreenSuspense>}
      initialRouteName={launchFirst ? routes.Login : routes.OnBoarding}
    >
      {Object.entries(screens).map(([name, component]) => (
        <Stack.Screen key={name} name={name} component={component} />
      ))}
    </Stack.Navigator>
  );
}
