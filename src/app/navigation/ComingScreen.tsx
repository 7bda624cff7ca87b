import { DrawerActions, useNavigation, useRoute } from '@react-navigation/native';
import { Header } from '@/components/Header';
import { Screen } from '@/components/Screen';
import { Text } from '@/components/Text';

/** Stands for an area that is not built yet. */
export function ComingScreen() {
  const { name } = useRoute();
  const navigation = useNavigation();
  return (
    <Screen
      header={
        <Header title={name} onMenu={() => navigation.dispatch(DrawerActions.openDrawer())} />
      }
    >
      <Text>{name} is coming.</Text>
    </Screen>
  );
}
