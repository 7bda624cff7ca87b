import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { routes } from '@/constants/routes';
import { LoginScreen } from '@/screens/signIn/LoginScreen';

const Stack = createNativeStackNavigator();

/** What somebody sees who is not signed in. */
export function AuthStack() {
  return (
    <Stack.Navigator screenOptions={{ headerShown: false }}>
      <Stack.Screen name={routes.Login} component={LoginScreen} />
    </Stack.Navigator>
  );
}
