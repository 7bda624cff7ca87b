import { NavigationContainer } from '@react-navigation/native';
import { useAppSelector } from '@/store/store';
import { AuthStack } from './navigation/AuthStack';
import { MainNavigator } from './navigation/MainNavigator';
import { NetInfoMessage } from './overlays/NetInfoMessage';
import { useConnectivitySync } from './useConnectivitySync';

export function App() {
  const signedIn = useAppSelector(({ user }) => Boolean(user.token && user.userInfo));
  useConnectivitySync();
  return (
    <NavigationContainer documentTitle={{ formatter: () => 'Ranch Records' }}>
      {signedIn ? <MainNavigator /> : <AuthStack />}
      <NetInfoMessage />
    </NavigationContainer>
  );
}
