import { NavigationContainer, useNavigation } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { type ComponentType, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/Button';
import { required } from '@/components/fields/checks';
import { Fields, useFields } from '@/components/fields/Fields';
import { Card } from '@/components/records/Card';
import { Facts } from '@/components/records/Facts';
import { RecordScreen } from '@/components/records/RecordScreen';
import { radius, space, tone } from '@/components/theme';
import { colors } from '@/constants/colors';
import { network } from '@/platform/network';
import { useAppDispatch } from '@/store/store';
import { ActivityFrame } from '../activities/ActivityFrame';
import { doneOn, notes } from '../activities/fields';
import { Section } from './Section';

const Stack = createNativeStackNavigator();

/** A record that only this page knows. */
function Paddock() {
  const [name, setName] = useState('Home Paddock');
  const form = useFields({ start: { NAME: name } });
  return (
    <RecordScreen
      title="Location Details"
      form={form}
      fields={[{ name: 'NAME', label: 'NAME', checks: [required] }]}
      save={{ run: async ({ NAME }) => setName(NAME), done: 'Location updated' }}
      remove={{
        title: 'Delete Location',
        message: 'Home Paddock will be removed.',
        refusal: async () => '3 animals stand here. Move them first.',
        run: async () => undefined,
        done: 'Location deleted',
      }}
    >
      <Card>
        <Facts
          facts={[
            { label: 'Name', value: name },
            { label: 'Area', value: '153 Acres' },
          ]}
        />
      </Card>
    </RecordScreen>
  );
}

/** The frame of all kinds of activity, with two of the fields that most of them have. */
function Activity() {
  const form = useFields({ start: { CASTRATION_DATE: new Date(), NOTES: '' } });
  return (
    <ActivityFrame title="Castration" form={form} record={async () => undefined}>
      <Fields form={form} fields={[doneOn('CASTRATION_DATE'), notes]} />
    </ActivityFrame>
  );
}

/** Where the way back leads. */
function Before() {
  const { navigate } = useNavigation<{ navigate: (name: string) => void }>();
  return (
    <View style={styles.before}>
      <Button label="Open the screen" onPress={() => navigate('Screen')} />
    </View>
  );
}

const animal = (visualId: string, colorCode: string) => ({ visualId, colorId: 1, colorCode });
const params = { selectedAnimals: [animal('A-104', colors.yellow), animal('A-117', colors.red)] };

const Opened = ({ screen }: { screen: ComponentType }) => (
  <View style={styles.phone}>
    <NavigationContainer
      documentTitle={{ enabled: false }}
      initialState={{ routes: [{ name: 'Before' }, { name: 'Screen', params }] }}
    >
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen name="Before" component={Before} />
        <Stack.Screen name="Screen" component={screen} />
      </Stack.Navigator>
    </NavigationContainer>
  </View>
);

export function Screens() {
  const dispatch = useAppDispatch();
  useEffect(
    () => network.onChange((data) => dispatch({ type: 'NETWORK_SUCCESS', payload: { data } })),
    [dispatch],
  );
  return (
    <Section title="Whole screens">
      <Opened screen={Paddock} />
      <Opened screen={Activity} />
    </Section>
  );
}

const styles = StyleSheet.create({
  phone: {
    height: 560,
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: tone.line,
    borderRadius: radius.card,
  },
  before: { flex: 1, justifyContent: 'center', padding: space.edge },
});
