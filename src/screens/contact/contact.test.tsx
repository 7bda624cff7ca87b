import { act, fireEvent, screen } from '@testing-library/react-native';
import { api } from '@/services/api';
import { store } from '@/store/store';
import { renderScreen } from '../../../tests/helpers/renderScreen';
import { hardware } from '../../../tests/helpers/simulatedPhoneHardware';
import { ContactScreen } from './ContactScreen';

const press = async (name: string | RegExp) =>
  fireEvent.press((await screen.findAllByRole('button', { name })).at(-1) as never);
const reasons = ['Payment', 'Feedback', 'Delete Account'].map((name, at) => ({
  id: at + 1,
  name,
  isHidden: name === 'Delete Account',
  feedbackOptions: [],
}));

test('the chosen reason stays when the reasons are reloaded, and an error keeps the message', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  hardware.setConnected(true);
  const response = { success: true, result: reasons } as never;
  jest.spyOn(api, 'GET_CONTACT_US_REASONS').mockResolvedValue(response);
  const send = jest.spyOn(api, 'SUBMIT_CONTACT_US_FORM').mockRejectedValueOnce(new Error('Busy'));
  send.mockResolvedValue({ success: true } as never);
  const online = { type: 'NETWORK_SUCCESS', payload: { data: true } };
  await renderScreen(ContactScreen, { actions: [online as never] });

  await press('Reason, Feedback');
  expect(screen.queryByRole('radio', { name: 'Delete Account' })).toBeNull();
  await fireEvent.press(screen.getByRole('radio', { name: 'Payment' }));
  const newReasons = [...reasons, { ...reasons[0], id: 9, name: 'News' }].map(
    ({ id, ...reason }) => ({
      ...reason,
      sv_id: id,
    }),
  );
  await act(() =>
    store.dispatch({
      type: 'CONTACT_US_REASONS_SUCCESS',
      payload: { contactReason: newReasons },
    } as never),
  );
  expect(screen.getByRole('button', { name: 'Reason, Payment' })).toBeTruthy();

  await fireEvent.changeText(screen.getByLabelText('Notes'), '  ');
  await press('Send');
  expect(await screen.findByText('Required')).toBeTruthy();
  await fireEvent.changeText(screen.getByLabelText('Notes'), 'The bill is wrong');
  await press('Send');
  expect(await screen.findByText('Busy')).toBeTruthy();
  await press('Send');
  expect(await screen.findByText(/submitted successfully/)).toBeTruthy();
  const [form] = send.mock.lastCall as [FormData];
  expect([...form.entries()]).toEqual([
    ['notes', 'The bill is wrong'],
    ['reason', '1'],
  ]);
});
