import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { addNewCommonEnum } from '@/core/lists/editChoiceLists';
import { api } from '@/services/api';
import { store } from '@/store/store';
import { findUnsentRecords } from '@/sync/pushUnsentRecords';
import { renderScreen } from '../../../tests/helpers/renderScreen';
import { hardware } from '../../../tests/helpers/simulatedPhoneHardware';
import { EditProfileScreen } from './EditProfileScreen';
import { ProfileAndPreferencesScreen } from './ProfileAndPreferencesScreen';
import { RequestAccountDeletionScreen } from './RequestAccountDeletionScreen';
import { signOutAfterLanguageChange } from './signOutAfterLanguageChange';

const press = async (name: string | RegExp) =>
  fireEvent.press((await screen.findAllByRole('button', { name })).at(-1) as never);
const type = (label: string, text: string) =>
  fireEvent.changeText(screen.getByLabelText(label), text);
const accepted = { success: true, result: null } as never;
const user = { id: 7, fullName: 'Ann Lee', email: 'ann@example.com', roleId: 1 };
const signedIn = [
  { type: 'NETWORK_SUCCESS', payload: { data: true } },
  { type: 'LOGIN_SUCCESS', payload: { token: 'T', user, ranch: { id: 1, name: 'Green Hill' } } },
] as never[];

beforeEach(() => {
  jest.restoreAllMocks();
  jest.spyOn(console, 'log').mockImplementation();
  jest.spyOn(console, 'warn').mockImplementation();
  // The simulated response of the server lacks the ranch's name. The app must then keep the name
  // that it already has.
  const result = { ...user, languageLocale: 'en' };
  jest.spyOn(api, 'GET_USER').mockResolvedValue({ success: true, result } as never);
  hardware.setConnected(true);
});

test('a rejected password can be sent again, and closing the sheet clears it', async () => {
  const edit = jest.spyOn(api, 'EDIT_USER').mockRejectedValueOnce(new Error('Too simple'));
  edit.mockResolvedValue(accepted);
  await renderScreen(ProfileAndPreferencesScreen, { actions: signedIn });
  await press('Change Password');
  await type('New Password', 'long enough');
  await type('Confirm New Password', 'long enougH');
  await press('Update');
  expect(await screen.findByText('Incorrect Password')).toBeTruthy();
  expect(edit).not.toHaveBeenCalled();

  await type('Confirm New Password', 'long enough');
  await press('Update');
  expect(await screen.findByText('Too simple')).toBeTruthy();
  await press('Cancel');
  await waitFor(() => expect(screen.queryByLabelText('New Password')).toBeNull());
  await press('Change Password');
  expect((await screen.findByLabelText('New Password')).props.value).toBe('');

  await type('New Password', 'long enough');
  await type('Confirm New Password', 'long enough');
  const field = screen.getByLabelText('New Password');
  expect(screen.getByDisplayValue('ann@example.com').props.autoComplete).toBe('username');
  await press('Update');
  expect(await screen.findByText('Password updated successfully')).toBeTruthy();
  await waitFor(() => expect(screen.queryByLabelText('New Password')).toBeNull());
  // Password managers read the new password when its field disappears with the sheet.
  expect(field.props.value).toBe('long enough');
  const profile = { userId: 7, fullName: 'Ann Lee', ranchName: 'Green Hill', languageId: 1 };
  expect(edit).toHaveBeenLastCalledWith({ ...profile, password: 'long enough' });
});

test('the language changes and the user is signed out only after all pending records are sent', async () => {
  const rejected = jest.spyOn(api, 'ADD_NEW_COMMON_ENUM').mockRejectedValue(new Error('No'));
  const edit = jest.spyOn(api, 'EDIT_USER').mockResolvedValue(accepted);
  await renderScreen(EditProfileScreen, { actions: signedIn });
  await press('Back');
  expect(await screen.findByText('The tabs')).toBeTruthy();
  expect(screen.queryByText('You have unsaved data')).toBeNull();
  await screen.unmount();

  await renderScreen(EditProfileScreen, { actions: signedIn });
  await store.dispatch(addNewCommonEnum('Breed', 'Criollo'));

  await press(/^Language/);
  await fireEvent.press(await screen.findByRole('radio', { name: 'Spanish' }));
  await press('Update');
  await press('Confirm');
  expect(await screen.findByText(/An error occurred while syncing/)).toBeTruthy();
  expect(edit).not.toHaveBeenCalled();

  await store.dispatch(signOutAfterLanguageChange());
  expect(store.getState().user.token).toBe('T');
  expect(await findUnsentRecords()).toHaveLength(1);

  rejected.mockResolvedValue({
    success: true,
    result: [{ enumKey: 'Breed', enumValues: [{ id: 90, name: 'Criollo', isEditable: true }] }],
  } as never);
  await press('Update');
  await press('Confirm');
  expect(await screen.findByText(/^¡?Profile updated|perfil/)).toBeTruthy();
  expect(edit).toHaveBeenCalledWith(expect.objectContaining({ languageId: 2 }));
  expect(store.getState().user.language?.locale).toBe('es');
  await screen.unmount();

  await store.dispatch(signOutAfterLanguageChange());
  expect(store.getState().user.token).toBeUndefined();
});

test('a worker cannot change the name of the ranch', async () => {
  const payload = { user: { ...user, roleId: 2 }, ranch: { id: 1, name: 'Green Hill' } };
  await renderScreen(EditProfileScreen, { actions: [{ type: 'LOGIN_SUCCESS', payload }] as never });
  // The name is a text, not the value of a text field.
  expect(screen.getByText('Green Hill')).toBeTruthy();
});

test('an account can be deleted with a reason and a message, which stays after an error', async () => {
  const feedbackOptions = [
    {
      id: 10,
      name: 'Too much work',
      childOptions: [
        { id: 11, name: 'Tags' },
        { id: 12, name: 'Milk' },
      ],
    },
    { id: 20, name: 'No cows', childOptions: [] },
  ];
  const reason = { id: 6, name: 'Delete Account', isHidden: true, feedbackOptions };
  jest
    .spyOn(api, 'GET_CONTACT_US_REASONS')
    .mockResolvedValue({ ...(accepted as object), result: [reason] } as never);
  const save = jest.spyOn(api, 'SUBMIT_CONTACT_US_FORM').mockRejectedValueOnce(new Error('Busy'));
  save.mockResolvedValue(accepted);
  const sent = () =>
    [...(save.mock.lastCall as [FormData])[0].entries()].map((part) => part.join('='));
  await renderScreen(RequestAccountDeletionScreen, { actions: signedIn });

  await fireEvent.press(await screen.findByRole('radio', { name: 'No cows' }));
  await press('Next');
  expect(screen.getByLabelText('Please share more detail with us')).toBeTruthy();
  await press('Back');

  await fireEvent.press(screen.getByRole('radio', { name: 'Too much work' }));
  await press('Next');
  for (const name of ['Milk', 'Tags']) {
    await fireEvent.press(screen.getByRole('checkbox', { name }));
  }
  await press('Next');
  await type('Please share more detail with us', 'x'.repeat(19));
  await press('Delete Account');
  expect(await screen.findByText('Should not be less than 20 characters')).toBeTruthy();
  expect(save).not.toHaveBeenCalled();

  await type('Please share more detail with us', 'x'.repeat(20));
  await press('Delete Account');
  expect(await screen.findByText('Busy')).toBeTruthy();
  await press('Delete Account');
  expect(await screen.findByText(/We have sent your feedback/)).toBeTruthy();
  expect(sent()).toEqual([
    'FeedbackOptions=10',
    'FeedbackOptions=12',
    'FeedbackOptions=11',
    `Notes=${'x'.repeat(20)}`,
    'CompleteFeedback=false',
    'Reason=6',
  ]);
  expect(store.getState().user.token).toBe('T');
});
