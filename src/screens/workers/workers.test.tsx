import { fireEvent, screen } from '@testing-library/react-native';
import { WorkerManager } from '@/core/workers/tableManager';
import { database } from '@/database/database';
import { api } from '@/services/api';
import { renderScreen } from '../../../tests/helpers/renderScreen';
import { hardware } from '../../../tests/helpers/simulatedPhoneHardware';
import { WorkersScreen } from './WorkersScreen';

const press = async (name: string) =>
  fireEvent.press((await screen.findAllByRole('button', { name })).at(-1) as never);
const signedIn = [
  { type: 'NETWORK_SUCCESS', payload: { data: true } },
  { type: 'LOGIN_SUCCESS', payload: { user: { id: 1, fullName: 'Ann Lee', roleId: 1 } } },
];

beforeAll(async () => {
  hardware.setConnected(false);
  jest.spyOn(console, 'log').mockImplementation();
  await database.open();
  await database.write((writer) =>
    WorkerManager.insert(writer, [
      { sv_id: 1, fullName: 'Ann Lee', email: 'ann@example.com', roleId: 1, isActive: true },
      { sv_id: 2, fullName: 'bo hall', email: 'bo@example.com', roleId: 2 },
      { sv_id: 3, fullName: 'Cy Gone', email: 'cy@example.com', roleId: 2, isDeleted: true },
      { sv_id: 5, fullName: 'Al Day', email: 'al@example.com', roleId: 2, isActive: true },
    ]),
  );
});

test('the owner invites workers; a rejected invitation stays in the form', async () => {
  await renderScreen(WorkersScreen, { actions: signedIn as never });
  expect(await screen.findByText('Workers (2)')).toBeTruthy();
  expect(screen.getByRole('button', { name: /Bo Hall.*Invited/ })).toBeTruthy();
  expect(screen.getByRole('button', { name: /Al Day.*Signed Up/ })).toBeTruthy();

  await press('Add Worker');
  await fireEvent.changeText(screen.getByLabelText('Full Name'), 'Dee Fox');
  const email = () => screen.getByLabelText('Email');
  await fireEvent.changeText(email(), 'ANN@example.com');
  await press('Add');
  expect(await screen.findByText('Email already exists')).toBeTruthy();

  const invite = jest.spyOn(api, 'ADD_WORKER').mockRejectedValueOnce(new Error('No more seats'));
  const result = { id: 4, fullName: 'Dee Fox', email: 'dee@example.com', roleId: 2 };
  invite.mockResolvedValue({ success: true, result } as never);
  // Phones add the space when they fill in a known address.
  await fireEvent.changeText(email(), 'dee@example.com ');
  await press('Add');
  expect(await screen.findByText('No more seats')).toBeTruthy();
  expect(email().props.value).toBe('dee@example.com');
  await press('Add');
  // The message names the status as the list does.
  expect(await screen.findByText(/An email has been sent.* “Signed Up”$/)).toBeTruthy();
  expect(screen.getByText('Workers (3)')).toBeTruthy();
});
