import { database } from '@/database/database';
import { watermarks } from '@/database/pullWatermarks';
import { device } from '@/platform/device';
import { api } from '@/services/api';
import { isOnline } from '@/services/http/hasNetworkConnection';
import { requireSuccess } from '@/services/http/responseEnvelopeAndErrors';
import type { ProfileBody } from '@/services/ranchApiTypes';
import { createSessionGuard } from '@/services/session/sessionGuard';
import { createAsyncAction } from '@/store/asyncAction';
import { getLanguageChoicesFromStore } from '@/store/getLanguageChoicesFromStore';
import { type Dispatch, store } from '@/store/store';
import { RanchManager } from '../lists/tableManagers';
import { createChangedFieldsUploader } from '../shared/createChangedFieldsUploader';
import { toNamedRecordColumns } from '../shared/serverRecordsToRows';
import { storeAcceptedChange } from '../shared/storeAcceptedChange';

/** Adds a ranch with this name on the server, when a user creates an account. */
export const addRanch = createAsyncAction(
  'ADD_RANCH',
  async (name: string) => {
    const { result } = await storeAcceptedChange(api.ADD_RANCH({ name }), (writer, ranch) =>
      RanchManager.storePulled(writer, [toNamedRecordColumns(ranch)]),
    );
    return result;
  },
  { success: (ranch) => ({ ranch }) },
);

/** Asks the server to send an e-mail with a link for setting a new password. */
export const forgotPassword = createAsyncAction('FORGOT_PASSWORD', async (email: string) => {
  const response = await api.FORGOT_PASSWORD({ email });
  requireSuccess(response, response.message);
});

/** Sets a new password. `token` is from the link in the e-mail for resetting the password. */
export const resetPassword = createAsyncAction(
  'RESET_PASSWORD',
  async (password: string, token: string) => {
    requireSuccess(await api.RESET_PASSWORD({ password }, { Authorization: `Bearer ${token}` }));
  },
);

export const confirmEmail = createAsyncAction(
  'CONFIRM_EMAIL',
  async (link: { token: string; userId: string }) => {
    requireSuccess(await api.CONFIRM_EMAIL(link));
  },
);

/** Returns whether an account with this e-mail address exists. */
export const emailAlreadyExists = createAsyncAction(
  'EMAIL_ALREADY_EXSIT',
  async (email: string) => (await api.EMAIL_ALREADY_EXSIT({ email })).success,
);

/** The ids by which the server knows the operating systems. */
const PLATFORM_TYPE = { android: 401, ios: 402 };

const fetchUser = async () =>
  requireSuccess(await api.GET_USER({ platformTypeId: PLATFORM_TYPE[device.os] }));

const changeProfile = createChangedFieldsUploader({
  async fetch(userId): Promise<ProfileBody> {
    const { fullName, languageLocale, ...user } = (await fetchUser()).result;
    const state = store.getState();
    // If the server's response lacks the ranch's name, the app sends the name that it knows. An
    // empty name would delete the ranch's name on the server.
    const ranchName = user.ranchName ?? state.user.ranch?.name ?? '';
    const language = getLanguageChoicesFromStore(state).find(
      ({ locale }) => locale === languageLocale,
    );
    return { userId, fullName, ranchName, languageId: (language ?? state.user.language)?.id ?? 1 };
  },
  async send(_, profile: ProfileBody) {
    requireSuccess(await api.EDIT_USER(profile));
    const { fullName, ranchName } = profile;
    return { fullName, ranchName };
  },
});

/**
 * Changes the user's name, the ranch's name, the language or the password. After a change of the
 * language, the next sync pulls the records again, because they contain names in the old language.
 * The app may have been closed before it has signed the user out.
 */
export const updateProfile = createAsyncAction(
  'UPDATE_USER_PROFILE',
  async ({ userId, ...changes }: Pick<ProfileBody, 'userId'> & Partial<ProfileBody>) => {
    const names = await changeProfile(userId, changes);
    if (changes.languageId) await database.write((writer) => watermarks.clear(writer));
    return names;
  },
  { success: (names) => names },
);

/**
 * Updates the signed-in user in the Redux store from the server, because the user's permissions may
 * have changed.
 */
export const getUpdateUser = () => async (dispatch: Dispatch) => {
  dispatch({ type: 'GET_UPDATED_USER_REQUEST' });
  try {
    if (!(await isOnline())) return;
    const stillSignedIn = createSessionGuard();
    const data = await fetchUser();
    stillSignedIn();
    dispatch({ type: 'GET_UPDATED_USER_SUCCESS', payload: { data } });
  } catch (error) {
    dispatch({ type: 'GET_UPDATED_USER_FAILURE', payload: error });
    throw error;
  }
};

/** Requests the possible answers to the question how a new user has heard of the app. */
export const channelName = createAsyncAction(
  'GET_CHANNEL_NAME',
  async () =>
    ((await api.GET_CHANNEL_NAME()).result ?? []).map(({ id, name }) => ({ sv_id: id, name })),
  { success: (channels) => channels },
);
