import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { getCommonEnum } from '@/core/lists/readChoiceLists';
import { ListValueManager } from '@/core/lists/tableManagers';
import { database } from '@/database/database';
import { store } from '@/store/store';
import { renderScreen } from '../../../tests/helpers/renderScreen';
import { hardware } from '../../../tests/helpers/simulatedPhoneHardware';
import { ListValuesScreen } from './ListValuesScreen';

const press = async (name: string) =>
  fireEvent.press((await screen.findAllByRole('button', { name })).at(-1) as never);
const type = async (text: string) =>
  fireEvent.changeText(await screen.findByLabelText('Name'), text);
const waitUntilSheetClosed = () =>
  waitFor(() => expect(screen.queryByRole('button', { name: 'Cancel' })).toBeNull());
const values = () =>
  store.getState().commonEnum.commonEnum.DeathCause?.map(({ name, isDelete }) => [name, isDelete]);

test('the owner can add, rename and delete values offline, but not add a name twice', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  hardware.setConnected(false);
  await database.open();
  await database.write((writer) =>
    ListValueManager.insert(writer, [
      { sv_id: 1, entityType: 'DeathCause', name: 'Bloat', isEditable: 0 },
      { sv_id: 2, entityType: 'DeathCause', name: 'Wolf', isEditable: 1 },
    ]),
  );
  const owner = { type: 'LOGIN_SUCCESS', payload: { user: { id: 1, roleId: 1 } } };
  await renderScreen(ListValuesScreen, {
    params: { enumKey: 'DeathCause' },
    actions: [owner as never],
  });
  expect(await screen.findByText('Bloat')).toBeTruthy();
  expect(screen.queryByRole('button', { name: 'Edit Bloat' })).toBeNull();

  await press('Add Death Cause');
  await type('BLOAT ');
  await press('Save');
  expect(await screen.findByText('Configuration already exists')).toBeTruthy();
  await type('Lightning ');
  await press('Save');
  expect(await screen.findByText('Added Successfully')).toBeTruthy();
  await waitUntilSheetClosed();

  await press('Edit Wolf');
  await type('wolf');
  await press('Update');
  expect(await screen.findByText('Configuration Updated Successfully')).toBeTruthy();

  // If a list value can't be deleted, the screen shows the error, not a success message.
  const broken = jest.spyOn(database, 'write').mockRejectedValueOnce(new Error('Disk full'));
  await press('Delete wolf');
  await press('Delete');
  expect(await screen.findByText('Disk full')).toBeTruthy();
  await waitUntilSheetClosed();
  broken.mockRestore();
  await press('Delete wolf');
  await press('Delete');
  expect(await screen.findByText('Deleted Successfully')).toBeTruthy();
  expect(screen.queryByText('wolf')).toBeNull();

  await store.dispatch(getCommonEnum('DeathCause'));
  expect(values()).toEqual([
    ['Lightning', 0],
    ['wolf', 1],
    ['Bloat', 0],
  ]);
});
