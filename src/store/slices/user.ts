import type { Claim, Named, User } from '@/database/tables/types';
import { createSlice } from '../slice';

export interface Language {
  id: number;
  name: string;
  locale: string;
}

interface UserState {
  loading: boolean;
  token?: string;
  refreshToken?: string;
  /** The onboarding has been finished once, so signing out leads to the sign-in screen. */
  launchFirst: boolean;
  /** From a sign-up until the first animal: the dashboard helps with it. */
  firstLoginRequest: boolean;
  userInfo?: User;
  ranch?: Named;
  claims?: Claim[];
  channels: { sv_id: number; name: string }[];
  language?: Language;
  /** When the present screen was opened, in epoch milliseconds. */
  startTime: number;
}

export const ENGLISH: Language = { id: 1, name: 'English', locale: 'en-US' };

const initial: UserState = {
  loading: false,
  launchFirst: false,
  firstLoginRequest: false,
  claims: [],
  channels: [],
  language: ENGLISH,
  startTime: Date.now(),
};

interface Session {
  token?: string;
  refreshToken?: string;
  user?: User;
  ranch?: Named;
  claims?: Claim[];
}

const busy = () => ({ loading: true });
const idle = () => ({ loading: false });
const opening = () => ({ loading: true, token: undefined });
const refused = () => ({ loading: false, token: undefined, language: ENGLISH });
const tokens = (_: unknown, { token, refreshToken }: Session) => ({ token, refreshToken });

export const userReducer = createSlice(initial, {
  LOGIN_REQUEST: opening,
  SIGNUP_REQUEST: opening,
  LOGIN_FAILURE: refused,
  SIGNUP_FAILURE: refused,
  LOGIN_SUCCESS: (_, { token, refreshToken, user, ranch, claims }: Session) => ({
    loading: false,
    token,
    refreshToken,
    userInfo: user,
    ranch,
    claims,
  }),
  SIGNUP_SUCCESS: (_, { token, refreshToken, user, ranch }: Session) => ({
    loading: false,
    token,
    refreshToken,
    userInfo: user,
    ranch,
  }),
  LOGOUT_SUCCESS: () => ({
    loading: false,
    token: undefined,
    refreshToken: undefined,
    userInfo: undefined,
    ranch: undefined,
  }),

  GET_INITIALIZED_SUCCESS: tokens,
  UPDATE_USER_TOKEN_SUCCESS: tokens,
  GET_UPDATED_USER_REQUEST: idle,
  GET_UPDATED_USER_SUCCESS: ({ userInfo }, { data }: { data: { result?: User } }) => ({
    loading: false,
    userInfo: data.result ?? userInfo,
    claims: data.result?.claims,
  }),

  UPDATE_USER_PROFILE_REQUEST: busy,
  UPDATE_USER_PROFILE_FAILURE: idle,
  UPDATE_USER_PROFILE_SUCCESS: (
    { userInfo, ranch },
    { fullName, ranchName }: { fullName: string; ranchName: string },
  ) => ({
    loading: false,
    userInfo: { ...userInfo, fullName } as User,
    ranch: { ...ranch, name: ranchName } as Named,
  }),

  FORGOT_PASSWORD_REQUEST: busy,
  FORGOT_PASSWORD_SUCCESS: idle,
  FORGOT_PASSWORD_FAILURE: idle,
  RESET_PASSWORD_REQUEST: busy,
  RESET_PASSWORD_SUCCESS: idle,
  RESET_PASSWORD_FAILURE: idle,
  CONFIRM_EMAIL_REQUEST: busy,
  CONFIRM_EMAIL_SUCCESS: idle,
  CONFIRM_EMAIL_FAILURE: idle,
  // Looking an address up happens while its owner types: no loader.
  EMAIL_ALREADY_EXSIT_REQUEST: idle,
  EMAIL_ALREADY_EXSIT_SUCCESS: idle,
  EMAIL_ALREADY_EXSIT_FAILURE: idle,
  GET_CHANNEL_NAME_SUCCESS: (_, channels: UserState['channels']) => ({ loading: false, channels }),
  GET_CHANNEL_NAME_FAILURE: idle,
  LOADER_RESET: idle,

  SELECT_LANGUAGE_SUCCESS: (_, language?: Language) => ({ language }),
  SET_START_TIME: (_, startTime: number) => ({ startTime }),
  USER_LUNCH_FIRST: () => ({ loading: false, launchFirst: true }),
  USER_FIRST_LOGIN_REQUEST: (_, { data }: { data: boolean }) => ({
    loading: false,
    firstLoginRequest: data,
  }),
});
