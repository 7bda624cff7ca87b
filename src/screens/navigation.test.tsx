import { act } from '@testing-library/react-native';
import { renderScreen } from '../../tests/helpers/renderScreen';
import { navigation, openActivityForm } from './navigation';

test('a push about other animals leaves those of the form that is open; a second press opens nothing', async () => {
  await renderScreen(() => null);
  const weaning = { activityKey: 'WeaningActivity', formKey: null };
  const open = (animalIds: number[]) => act(async () => openActivityForm(weaning, { animalIds }));
  const shown = () =>
    (navigation.getRootState()?.routes ?? []).slice(2).map(({ params }) => params);
  await open([1]);
  await open([1]);
  expect(shown()).toEqual([{ animalIds: [1] }]);
  await open([2]);
  expect(shown()).toEqual([{ animalIds: [1] }, { animalIds: [2] }]);
});
