import { device } from '@/platform/device';
import { api } from '@/services/api';
import { requireSuccess } from '@/services/http/responseEnvelope';
import type { ProfileBody } from '@/services/ranchApiTypes';
import { asyncAction } from '@/store/asyncAction';
import { availableLanguages } from '@/store/languages';
import { store } from '@/store/store';
import { readModifyWrite } from '../shared/readModifyWrite';

/** Has a link mailed that leads to a new password. */
export const forgotPassword = asyncAction('FORGOT_PASSWORD', async (email: string) => {
  const answer = await api.FORGOT_PASSWORD({ email });
  requireSuccess(answer, answer.message);
});

/** Sets the new password; the link's token proves who asks. */
export const resetPassword = asyncAction(
  'RESET_PASSWORD',
  async (password: string, token: string) => {
    requireSuccess(await api.RESET_PASSWORD({ password }, { Authorization: `Bearer ${token}` }));
  },
);

export const confirmEmail = asyncAction(
  'CONFIRM_EMAIL',
  async (link: { token: string; userId: string }) => {
    requireSuccess(await api.CONFIRM_EMAIL(link));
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

/** The back end's numbers for the systems that people sign in on. */
const PLATFORM_TYPE = { android: 401, ios: 402 };

/** The signed-in user's own record. */
export const fetchUser = async () =>
  requireSuccess(await api.GET_USER({ platformTypeId: PLATFORM_TYPE[device.os] }));

const changeProfile = readModifyWrite({
  async ask(userId): Promise<ProfileBody> {
    const { fullName, ranchName = '', languageLocale } = (await fetchUser()).result;
    const state = store.getState();
    const language = availableLanguages(state).find(({ locale }) => locale === languageLocale);
    return { userId, fullName, ranchName, languageId: (language ?? state.user.language)?.id ?? 1 };
  },
  async send(_, profile: ProfileBody) {
    requireSuccess(await api.EDIT_USER(profile));
    const { fullName, ranchName } = profile;
    return { fullName, ranchName };
  },
});

/** Changes the user's or the ranch's name, the language or the password. */
export const updateProfile = asyncAction(
  'UPDATE_USER_PROFILE',
  ({ userId, ...changes }: Pick<ProfileBody, 'userId'> & Partial<ProfileBody>) =>
    changeProfile(userId, changes),
  { success: (names) => names },
);
