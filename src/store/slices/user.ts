import type { Claim, IdAndName, User } from '@/database/tables/jsonTypes';
import { createReducer } from '../createReducer';
import type { Language } from '../rows';

interface UserState {
  token?: string;
  refreshToken?: string;
  /** The onboarding has been finished once, so signing out leads to the sign-in screen. */
  launchFirst: boolean;
  /** From a sign-up until the first animal: the dashboard helps with it. */
  firstLoginRequest: boolean;
  /** From a sign-up until the walkthrough has been seen or skipped. */
  firstLogin: boolean;
  userInfo?: User;
  ranch?: IdAndName;
  claims?: Claim[];
  channels: { sv_id: number; name: string }[];
  language?: Language;
  /** When the present screen was opened, in epoch milliseconds. */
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

const opening = () => ({ token: undefined });
const refused = () => ({ token: undefined });

export const userReducer = createReducer(initial, {
  LOGIN_REQUEST: opening,
  SIGNUP_REQUEST: opening,
  LOGIN_FAILURE: refused,
  SIGNUP_FAILURE: refused,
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

  // The kept user is younger than the one of the sign-in, unless it is somebody else.
  GET_INITIALIZED_SUCCESS: (kept, { token, refreshToken, user, ranch, claims }) =>
    kept.userInfo && kept.userInfo.id === user?.id
      ? { token, refreshToken }
      : { token, refreshToken, userInfo: user, ranch, claims },
  UPDATE_USER_TOKEN_SUCCESS: (_, { token, refreshToken }) => ({ token, refreshToken }),
  // The ranch bears the name that its owner may have changed elsewhere.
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
