import { act, fireEvent, screen } from '@testing-library/react-native';
import { breeding } from '@/core/activities/kinds/breeding';
import { database } from '@/database/database';
import { renderScreen } from '../../../../tests/helpers/renderScreen';
import { navigation } from '../../navigation';
import { ChooseActivity } from './ChooseActivity';

const cow = { id: 'a', sv_id: 5, animalStatusId: 1, animalTypeId: 2, breedStatusId: 3 };
const types = [
  { id: 'c', sv_id: 12, activityKey: 'Calving', name: 'CALVING' },
  { id: 'w', sv_id: 3, activityKey: 'WeightMeasurement', name: 'WEIGHT_MANAGEMENT' },
  { id: 'b', sv_id: 16, activityKey: 'PromoteToBull', name: 'PROMOTE_TO_BULL' },
  { id: 's', sv_id: 8, activityKey: 'Castration', name: 'CASTRATION' },
];
const open = (selectedAnimals: object[] = [cow]) =>
  renderScreen(ChooseActivity, {
    params: { selectedAnimals },
    actions: [{ type: 'ACTIVITIES_TYPE', payload: { data: types } }] as never,
  });
const press = (name: RegExp) => fireEvent.press(screen.getByRole('button', { name }));

test('calving starts at once for a pregnant cow; other activities can be scheduled instead', async () => {
  await database.open();
  await database.write((writer) => breeding.manager.insert(writer, [{ animalId: 5 }]));
  await open();
  await press(/^Weight/);
  await screen.findByRole('heading', { name: 'Perform Activity' });
  await press(/^Schedule/);
  await screen.findByText('The screen CreateEvent');

  await act(() => navigation.goBack());
  await press(/^Calving/);
  await screen.findByText('The screen CalvingActivity');
});

test('the button below the reason for a refusal leaves the screen', async () => {
  await open();
  await press(/^Promote To Bull/);
  await screen.findByText(/not eligible for promoting to bull/);
  await press(/^Back to Activities/);
  expect(await screen.findByText('The tabs')).toBeTruthy();
});

test('after the warning, only the animals that can be castrated are in the form', async () => {
  const bullCalf = { ...cow, id: 'b', sv_id: 6, animalTypeId: 3, animalGenderId: 1 };
  await open([cow, bullCalf]);
  await press(/^Castration/);
  await press(/^Perform now/);
  await screen.findByText(/^1 out of 2 animals are ineligible/);
  await press(/^Continue/);
  await screen.findByText('The screen CastrationActivity');
  const params = { selectedAnimals: [bullCalf], animalIds: [6] };
  expect(navigation.getCurrentRoute()?.params).toMatchObject(params);
});
