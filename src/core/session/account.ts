import { database } from '@/database/database';
import { api } from '@/services/api';
import { accepted } from '@/services/http/envelope';
import type { ProfileBody } from '@/services/ranchRecords';
import { sessionGuard } from '@/services/session/epoch';
import { asyncAction } from '@/store/asyncAction';
import { action } from '@/store/payloads';
import { store } from '@/store/store';
import { lookAfter } from '../shared/lookAfter';

/** Has a link mailed that leads to a new password. */
export const forgotPassword = asyncAction('FORGOT_PASSWORD', async (email: string) => {
  const answer = await api.FORGOT_PASSWORD({ email });
  accepted(answer, answer.message);
});

/** Sets the new password; the link's token proves who asks. */
export const resetPassword = asyncAction(
  'RESET_PASSWORD',
  async (password: string, token: string) => {
    accepted(await api.RESET_PASSWORD({ password }, { Authorization: `Bearer ${token}` }));
  },
);

export const confirmEmail = asyncAction(
  'CONFIRM_EMAIL',
  async (link: { token: string; userId: string }) => {
    accepted(await api.CONFIRM_EMAIL(link));
  },
);

/** Whether somebody has an account with this address. */
export const emailAlreadyExists = asyncAction(
  'EMAIL_ALREADY_EXSIT',
  async (email: string) => (await api.EMAIL_ALREADY_EXSIT({ email })).success,
);

/** The ways in which people hear of Ranch Records. */
export const channelName = asyncAction(
  'GET_CHANNEL_NAME',
  async () =>
    ((await api.GET_CHANNEL_NAME()).result ?? []).map(({ id, name }) => ({ sv_id: id, name })),
  { success: (channels) => channels },
);

const names = () => {
  const { userInfo, ranch } = store.getState().user;
  return { fullName: userInfo?.fullName ?? '', ranchName: ranch?.name ?? '' };
};

/** The owner may change the ranch's name here and their own on another device, at the same moment. */
const ownNames = lookAfter({
  kind: 'profile',
  // Each sync has just brought them.
  ask: async () => ({ form: names(), changedAt: 0 }),
  async again(userId, changes) {
    const languageId = store.getState().user.language?.id ?? 1;
    const profile = { userId, languageId, ...names(), ...changes };
    accepted(await api.EDIT_USER(profile));
    store.dispatch(action('UPDATE_USER_PROFILE_SUCCESS', profile));
  },
});
export const lookAgainAtNames = ownNames.lookAgain;

/** Changes what the user says about themselves, and the password if there is a new one. */
export const updateProfile = asyncAction(
  'UPDATE_USER_PROFILE',
  async (profile: ProfileBody) => {
    const stillSignedIn = sessionGuard();
    const before = names();
    accepted(await api.EDIT_USER(profile));
    stillSignedIn();
    const { userId, fullName, ranchName } = profile;
    await database
      .write((writer) =>
        ownNames.note(writer, userId, { before, after: { fullName, ranchName } }, 0),
      )
      .catch(console.warn);
  },
  { success: (_, { fullName, ranchName }) => ({ fullName, ranchName }) },
);
