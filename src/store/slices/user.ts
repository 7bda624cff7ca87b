import type { IdAndName, User, UserPermissionClaim } from '@/database/tables/jsonColumnContents';
import { createSliceReducer } from '../createSliceReducer';
import type { Language } from '../recordTypes';

interface UserState {
  token?: string;
  refreshToken?: string;
  /**
   * True after a user has seen the introduction on this device. From then on, the app shows the
   * sign-in screen to signed-out users.
   */
  launchFirst: boolean;
  /**
   * True after a user has signed up, until the ranch has its first animal. During this time, the
   * dashboard shows the steps for setting up the ranch.
   */
  firstLoginRequest: boolean;
  /**
   * True after a user has signed up, until the user has finished or skipped the tour of the app.
   */
  firstLogin: boolean;
  userInfo?: User;
  ranch?: IdAndName;
  claims?: UserPermissionClaim[];
  channels: { sv_id: number; name: string }[];
  language?: Language;
  /** Time at which the user has opened the current screen, in milliseconds since 1970. */
  startTime: number;
}

const ENGLISH: Language = { id: 1, name: 'English', locale: 'en-US' };

const initial: UserState = {
  launchFirst: false,
  firstLoginRequest: false,
  firstLogin: false,
  claims: [],
  channels: [],
  language: ENGLISH,
  startTime: Date.now(),
};

const clearToken = () => ({ token: undefined });

export const userReducer = createSliceReducer(initial, {
  LOGIN_REQUEST: clearToken,
  SIGNUP_REQUEST: clearToken,
  LOGIN_FAILURE: clearToken,
  SIGNUP_FAILURE: clearToken,
  LOGIN_SUCCESS: (_, { token, refreshToken, user, ranch, claims }) => ({
    token,
    refreshToken,
    userInfo: user,
    ranch,
    claims,
  }),
  LOGOUT_SUCCESS: () => ({
    token: undefined,
    refreshToken: undefined,
    userInfo: undefined,
    ranch: undefined,
    claims: undefined,
  }),

  // When the app starts, the Redux store may already contain the signed-in user. This data is kept,
  // because it is newer than the data that was stored at the sign-in.
  GET_INITIALIZED_SUCCESS: (state, { token, refreshToken, user, ranch, claims }) =>
    state.userInfo && state.userInfo.id === user?.id
      ? { token, refreshToken }
      : { token, refreshToken, userInfo: user, ranch, claims },
  UPDATE_USER_TOKEN_SUCCESS: (_, { token, refreshToken }) => ({ token, refreshToken }),
  // Updates the name of the ranch, because the owner may have changed it on another device.
  GET_UPDATED_USER_SUCCESS: ({ userInfo, ranch }, { data: { result } }) => ({
    userInfo: result ?? userInfo,
    claims: result?.claims,
    ranch: ranch && { ...ranch, name: result?.ranchName ?? ranch.name },
  }),
  UPDATE_USER_PROFILE_SUCCESS: ({ userInfo, ranch }, { fullName, ranchName }) => ({
    userInfo: { ...userInfo, fullName } as User,
    ranch: { ...ranch, name: ranchName } as IdAndName,
  }),
  ADD_RANCH_SUCCESS: (_, { ranch }) => ({ ranch }),
  LOCALLY_ANIMALCOUNT_ADD: ({ userInfo }) => ({
    userInfo: userInfo && { ...userInfo, animalCount: 1 },
  }),

  GET_CHANNEL_NAME_SUCCESS: (_, channels) => ({ channels }),
  SELECT_LANGUAGE_SUCCESS: (_, language) => ({ language }),
  SET_START_TIME: (_, startTime) => ({ startTime }),
  USER_LUNCH_FIRST: () => ({ launchFirst: true }),
  USER_FIRST_LOGIN: (_, { data }) => ({ firstLogin: data }),
  USER_FIRST_LOGIN_REQUEST: (_, { data }) => ({ firstLoginRequest: data }),
});
