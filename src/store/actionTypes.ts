type Triple<Stem extends string> = `${Stem}_REQUEST` | `${Stem}_SUCCESS` | `${Stem}_FAILURE`;

/**
 * A family of action types whose texts equal their names. Most come in threes: an operation starts,
 * succeeds with its result or fails with its error.
 */
const types = <const Stem extends string = never, const Single extends string = never>(
  stems: readonly Stem[] = [],
  singles: readonly Single[] = [],
) =>
  Object.fromEntries([
    ...stems.flatMap((stem) =>
      ['REQUEST', 'SUCCESS', 'FAILURE'].map((end) => [`${stem}_${end}`, `${stem}_${end}`]),
    ),
    ...singles.map((single) => [single, single]),
  ]) as { readonly [Type in Triple<Stem> | Single]: Type };

export const AUTH_ACTIONS = types(
  [
    'LOGIN',
    'UPDATE_USER',
    'UPDATE_USER_PROFILE',
    'SIGNUP',
    'FORGOT_PASSWORD',
    'RESET_PASSWORD',
    'EMAIL_ALREADY_EXSIT',
    'CONFIRM_EMAIL',
    'GET_CHANNEL_NAME',
    'LOGOUT',
    'GET_UPDATED_USER',
    'SELECT_LANGUAGE',
    'GET_INITIALIZED',
    'UPDATE_USER_TOKEN',
  ],
  [
    'LOCALLY_ANIMALCOUNT_ADD',
    'USER_LUNCH_FIRST',
    'USER_FIRST_LOGIN',
    'USER_FIRST_LOGIN_REQUEST',
    'LOADER_RESET',
    'SET_START_TIME',
  ],
);

export const APP_ACTIONS = types(
  ['SYNC_LOADER'],
  [
    'SYNC_SUCCESS_SUCCESS',
    'SYNC_SUCCESS_FAILURE',
    'SYNC_ERROR_SUCCESS',
    'SYNC_ERROR_FAILURE',
    'SYNC_RESET',
    'RESET_SYNC_TIME',
  ],
);

export const NETWORK_ACTION = types(['NETWORK']);

const all = { ...AUTH_ACTIONS, ...APP_ACTIONS, ...NETWORK_ACTION };

export type ActionType = (typeof all)[keyof typeof all];
/** The operations that start, succeed or fail. */
export type Operation = ActionType extends infer Type
  ? Type extends `${infer Stem}_REQUEST`
    ? Triple<Stem> extends ActionType
      ? Stem
      : never
    : never
  : never;
