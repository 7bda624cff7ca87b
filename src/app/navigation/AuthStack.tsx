import { createNativeStackNavigator } from '@react-navigation/native-stack';
import type { ComponentType } from 'react';
import { routes } from '@/screens/routes';
import { OnBoardingScreen } from '@/screens/signIn/IntroductionSlides';
import type { signInScreens } from '@/screens/signIn/signInScreens';
import { useAppSelector } from '@/store/store';
import { lazyScreen } from './lazyScreen';
import { ScreenSuspense } from './ScreenSuspense';

const Stack = createNativeStackNavigator();

type Name = keyof typeof signInScreens;

export const loadSignInScreens = async () =>
  (await import('@/screens/signIn/signInScreens')).signInScreens;
const lazySignInScreen = (name: Name) => lazyScreen(async () => (await loadSignInScreens())[name]);

/**
 * The code of the introduction is loaded when the app starts. The code of the sign-in screens is
 * loaded while the user reads the introduction.
 */
const screens: Record<Name, ComponentType> = {
  OnBoarding: OnBoardingScreen,
  Login: lazySignInScreen('Login'),
  Signup: lazySignInScreen('Signup'),
  WorkerSignup: lazySignInScreen('WorkerSignup'),
  ForgotPassword: lazySignInScreen('ForgotPassword'),
  ResetPassword: lazySignInScreen('ResetPassword'),
  PostConfirmation: lazySignInScreen('PostConfirmation'),
  HelpIsOnWay: lazySignInScreen('HelpIsOnWay'),
  CongratulationsScreen: lazySignInScreen('CongratulationsScreen'),
};

/**
 * The screens for users who are not signed in. The introduction comes first, unless the user has
 * already seen it.
 */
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
