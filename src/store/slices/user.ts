import type { Claim, IdAndName, User } from '@/database/tables/jsonTypes';
import { createReducer } from '../createReducer';
import type { Language } from '../rows';

interface UserState {
  token?: string;
  refreshToken?: string;
  /**
   * True after a user has left the introduction once. From then on, signing out leads to the
   * sign-in screen.
   */
  launchFirst: boolean;
  /**
   * True from a sign-up until the first animal is added. The dashboard shows the setup steps during
   * this time.
   */
  firstLoginRequest: boolean;
  /** True from a sign-up until the user finishes or skips the walkthrough. */
  firstLogin: boolean;
  userInfo?: User;
  ranch?: IdAndName;
  claims?: Claim[];
  channels: { sv_id: number; name: string }[];
  language?: Language;
  /** Time at which the user opened the current screen, in epoch milliseconds. */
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

export const userReducer = createReducer(initial, {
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

  // Keeps the stored user, who is newer than the user data of the sign-in, unless another user has
  // signed in.
  GET_INITIALIZED_SUCCESS: (state, { token, refreshToken, user, ranch, claims }) =>
    state.userInfo && state.userInfo.id === user?.id
      ? { token, refreshToken }
      : { token, refreshToken, userInfo: user, ranch, claims },
  UPDATE_USER_TOKEN_SUCCESS: (_, { token, refreshToken }) => ({ token, refreshToken }),
  // Updates the name of the ranch, because its owner may have changed it on another device.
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
