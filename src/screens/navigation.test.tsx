import { act } from '@testing-library/react-native';
import { renderScreen } from '../../tests/helpers/renderScreen';
import { navigation, openActivityForm, openScreenByName } from './navigation';

const openedParams = () =>
  (navigation.getRootState()?.routes ?? []).slice(2).map(({ params }) => params);

test('an open activity form is reused for the same animals, but not for others', async () => {
  await renderScreen(() => null);
  const weaning = { activityKey: 'WeaningActivity', formKey: null };
  const open = (animalIds: number[]) => act(async () => openActivityForm(weaning, { animalIds }));
  await open([1]);
  await open([1]);
  expect(openedParams()).toEqual([{ animalIds: [1] }]);
  await open([2]);
  expect(openedParams()).toEqual([{ animalIds: [1] }, { animalIds: [2] }]);
});

test('the finished PDF of a report appears on the open screen of this report', async () => {
  await renderScreen(() => null);
  const open = (params: object) => act(async () => openScreenByName('ReportsInventory', params));
  await open({ reportId: 1, reportConfigId: 1 });
  const screenKey = () => navigation.getCurrentRoute()?.key;
  const listed = screenKey();
  await open({ reportId: 1, jobId: 7 });
  expect(openedParams()).toEqual([{ reportId: 1, jobId: 7 }]);
  // Only a new screen reads the address of the PDF.
  expect(screenKey()).not.toBe(listed);
  await open({ reportId: 2, jobId: 8 });
  expect(openedParams()).toHaveLength(2);
});
