import { api } from '@/services/api';
import { accepted } from '@/services/http/envelope';
import type { ProfileBody } from '@/services/ranchRecords';
import { asyncAction } from '@/store/asyncAction';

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

/** Changes what the user says about themselves, and the password if there is a new one. */
export const updateProfile = asyncAction(
  'UPDATE_USER_PROFILE',
  async (profile: ProfileBody) => {
    accepted(await api.EDIT_USER(profile));
  },
  { success: (_, { fullName, ranchName }) => ({ fullName, ranchName }) },
);
