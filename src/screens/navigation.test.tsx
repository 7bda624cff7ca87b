import { act, fireEvent, waitFor } from '@testing-library/react-native';
import { useUnsavedChangesGuard } from '@/components/hooks/useUnsavedChangesGuard';
import type { Animal } from '@/store/recordTypes';
import { renderScreen } from '../../tests/helpers/renderScreen';
import { navigation, openActivityForm, openScreenByName } from './navigation';

const openedParams = () =>
  (navigation.getRootState()?.routes ?? []).slice(2).map(({ params }) => params);

test('a notification returns to the open form of the same task or calving, but not to others', async () => {
  await renderScreen(() => null);
  const open = async (activityKey: string, id: string, more = {}) => {
    const params = { selectedAnimals: [{ id }] as Animal[], ...more };
    await act(async () => openActivityForm({ activityKey, formKey: null }, params));
    return params;
  };
  const calving = await open('Calving', 'a', { fromChooseActivity: true });
  await act(async () => openScreenByName('ContactUs'));
  await open('Calving', 'a', { notificationId: 7 });
  // The open form has received the notification's id, so saving the form completes the notification.
  const returned = { ...calving, notificationId: 7 };
  expect(openedParams()).toEqual([returned]);
  const others = [
    await open('Calving', 'b'),
    // A cow can get two treatments on one day, each of which completes its own task.
    await open('Treatment', 'a', { notificationId: 8 }),
    await open('Treatment', 'a', { notificationId: 9 }),
    // Another user has changed the animals of the task.
    await open('Treatment', 'b', { notificationId: 9 }),
  ];
  await open('Treatment', 'b', { notificationId: 9 });
  expect(openedParams()).toEqual([returned, ...others]);
  await open('Treatment', 'a', { notificationId: 8 });
  expect(openedParams()).toEqual([returned, ...others.slice(0, 2)]);
});

const UnsavedForm = () => useUnsavedChangesGuard({ unsaved: true }).confirmSheet;

test('returning to an open form closes only the screens above it, also after a question', async () => {
  const screen = await renderScreen(() => null, { others: { AddAnimal: UnsavedForm } });
  const calving = { activityKey: 'Calving', formKey: null };
  const open = () => act(async () => openActivityForm(calving, { selectedAnimals: [] }));
  await open();
  for (const name of ['AddAnimal', 'ContactUs']) await act(async () => openScreenByName(name));
  await open();
  await fireEvent.press(await screen.findByText('Confirm'));
  await waitFor(() => expect(navigation.getCurrentRoute()?.name).toBe('CalvingActivity'));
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
