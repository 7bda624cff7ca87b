import type { Claim, Named, User } from '@/database/tables/types';
import { createSlice, load, take } from '../slice';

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

const account = { flag: 'loading' } as const;

const opening = () => ({ loading: true, token: undefined });
const refused = () => ({ loading: false, token: undefined, language: ENGLISH });
const tokens = (_: unknown, { token, refreshToken }: Session) => ({ token, refreshToken });

export const userReducer = createSlice(
  initial,
  load('UPDATE_USER_PROFILE', account),
  load('FORGOT_PASSWORD', account),
  load('RESET_PASSWORD', account),
  load('CONFIRM_EMAIL', account),
  load('EMAIL_ALREADY_EXSIT', { flag: 'loading', quiet: true }),
  load('GET_CHANNEL_NAME', { into: 'channels' }),
  {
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

    // What was kept of the user is younger than his sign-in, unless it is another's.
    GET_INITIALIZED_SUCCESS: (kept, { token, refreshToken, user, ranch, claims }: Session) =>
      kept.userInfo && kept.userInfo.id === user?.id
        ? { token, refreshToken }
        : { token, refreshToken, userInfo: user, ranch, claims },
    UPDATE_USER_TOKEN_SUCCESS: tokens,
    GET_UPDATED_USER_REQUEST: () => ({ loading: false }),
    GET_UPDATED_USER_SUCCESS: ({ userInfo }, { data }: { data: { result?: User } }) => ({
      loading: false,
      userInfo: data.result ?? userInfo,
      claims: data.result?.claims,
    }),
    UPDATE_USER_PROFILE_SUCCESS: (
      { userInfo, ranch },
      { fullName, ranchName }: { fullName: string; ranchName: string },
    ) => ({
      loading: false,
      userInfo: { ...userInfo, fullName } as User,
      ranch: { ...ranch, name: ranchName } as Named,
    }),
    ADD_RANCH_SUCCESS: (_, { ranch }: { ranch: Named }) => ({ ranch }),
    LOCALLY_ANIMALCOUNT_ADD: ({ userInfo }) => ({
      userInfo: userInfo && { ...userInfo, animalCount: 1 },
    }),

    SELECT_LANGUAGE_SUCCESS: (_, language?: Language) => ({ language }),
    SET_START_TIME: take('startTime'),
    USER_LUNCH_FIRST: () => ({ loading: false, launchFirst: true }),
    USER_FIRST_LOGIN_REQUEST: (_, { data }: { data: boolean }) => ({
      loading: false,
      firstLoginRequest: data,
    }),
  },
);
