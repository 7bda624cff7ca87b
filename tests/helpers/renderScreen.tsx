import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { render, screen } from '@testing-library/react-native';
import type { ComponentType } from 'react';
import { Text } from 'react-native';
import { Provider } from 'react-redux';
import { database } from '@/database/database';
import { navigation } from '@/screens/navigation';
import { routes } from '@/screens/routes';
import { store } from '@/store/store';

const Stack = createNativeStackNavigator();

interface Options {
  /** Navigation parameters of the screen. */
  params?: object;
  /**
   * Redux actions that are dispatched before the screen opens, such as `{ type: 'WORKER', payload:
   * { data: [] } }`.
   */
  actions?: Parameters<typeof store.dispatch>[0][];
  /**
   * Components of further screens by route name. All other routes show only the name of the screen.
   */
  others?: Record<string, ComponentType>;
}

/**
 * Renders a screen for a test, with a real database, the app's Redux store and navigation. When the
 * app leaves the screen, the text "The tabs" appears. Example: `await renderScreen(Castration, {
 * params: { selectedAnimals } })`
 */
export async function renderScreen(
  Screen: ComponentType,
  { params, actions = [], others = {} }: Options = {},
) {
  await database.open();
  for (const action of actions) store.dispatch(action);
  await render(
    <Provider store={store}>
      <NavigationContainer
        ref={navigation}
        initialState={{ routes: [{ name: 'Drawer' }, { name: 'Screen', params }] }}
      >
        <Stack.Navigator screenOptions={{ headerShown: false }}>
          <Stack.Screen name="Drawer">{() => <Text>The tabs</Text>}</Stack.Screen>
          <Stack.Screen name="Screen" component={Screen} />
          {[...new Set(Object.values(routes))].map((name) => (
            <Stack.Screen
              key={name}
              name={name}
              component={others[name] ?? (() => <Text>{`The screen ${name}`}</Text>)}
            />
          ))}
        </Stack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  return screen;
}
