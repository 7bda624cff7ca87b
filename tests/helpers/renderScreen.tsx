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

interface Setting {
  /** What the screen is opened with. */
  params?: object;
  /** Dispatched before it opens: `{ type: 'WORKER', payload: { data: [] } }`. */
  actions?: Parameters<typeof store.dispatch>[0][];
  /** Screens that it opens, by their names; of the others only the name is shown. */
  others?: Record<string, ComponentType>;
}

/**
 * Opens a screen as the application does: over the tabs, with a real database and the real store.
 * Whoever leaves it reads "The tabs". `await renderScreen(Castration, { params: { selectedAnimals } })`
 */
export async function renderScreen(
  Screen: ComponentType,
  { params, actions = [], others = {} }: Setting = {},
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
