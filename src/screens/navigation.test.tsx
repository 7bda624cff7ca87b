import { act } from '@testing-library/react-native';
import { renderScreen } from '../../tests/helpers/renderScreen';
import { navigation, openActivityForm } from './navigation';

test('an open activity form is reused for the same animals, but not for others', async () => {
  await renderScreen(() => null);
  const weaning = { activityKey: 'WeaningActivity', formKey: null };
  const open = (animalIds: number[]) => act(async () => openActivityForm(weaning, { animalIds }));
  const formParams = () =>
    (navigation.getRootState()?.routes ?? []).slice(2).map(({ params }) => params);
  await open([1]);
  await open([1]);
  expect(formParams()).toEqual([{ animalIds: [1] }]);
  await open([2]);
  expect(formParams()).toEqual([{ animalIds: [1] }, { animalIds: [2] }]);
});
