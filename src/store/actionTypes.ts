import { type ActivityKind, activityKinds } from '@/constants/activityKinds';

type Triple<Stem extends string> = `${Stem}_REQUEST` | `${Stem}_SUCCESS` | `${Stem}_FAILURE`;

/**
 * Returns the names of Redux actions as an object in which each key equals its value. Each of the
 * `stems` becomes three names, for the start, the success and the failure of an operation. Each of
 * the `singles` becomes one name.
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

const AUTH_ACTIONS = types(
  [
    'LOGIN',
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
    'SET_START_TIME',
  ],
);

const ENUMS_ACTIONS = {
  ...types([
    'GET_PASTURES',
    'GET_CATTLE_GROUPS',
    'GET_CONTACT_US_REASONS',
    'GET_LANGUAGE',
    'GET_COMMON_ENUM',
    'GET_NAVIGATION',
  ]),
  // The texts of these three action types lack the "GET_" with which their names start.
  GET_CONTACT_US_REASONS_REQUEST: 'CONTACT_US_REASONS_REQUEST',
  GET_CONTACT_US_REASONS_SUCCESS: 'CONTACT_US_REASONS_SUCCESS',
  GET_CONTACT_US_REASONS_FAILURE: 'CONTACT_US_REASONS_FAILURE',
} as const;

const ANIMAL_ACTIONS = types(
  [
    'ADD_PASTURE',
    'ADD_RANCH',
    'ADD_ANIMAL',
    'UPDATE_ANIMAL',
    'ADD_CATTLE_GROUP',
    'UPDATE_CATTLE_GROUP',
    'DELETE_CATTLE_GROUP',
    'ADD_DEATH_CAUSE',
    'UPDATE_PASTURE',
    'DELETE_PASTURE',
    'DELETE_ANIMAL',
    'CHART_FILTER',
    'ASSERT_PASTURE_FILTER',
    'GET_CALVING_COWS',
    'GET_ACTIVITY_TRACKER',
    'GET_ACTIVITY_ALERT',
  ],
  [
    'ASSERT_FILTERS',
    'ASSERT_ANIMAL_LIST',
    'RESET_ANIMAL_LIST',
    'ASSERT_PASTURE_LIST',
    'RESET_PASTURE_LIST',
  ],
);

const ACTIVITY_ACTIONS = types(
  [
    'ADD_LAST_SYNC',
    'GET_PERFORM_ACTIVITY',
    'GET_DASHBOARD_LATEST_ACTIVITIES',
    'GET_PASTURE_MAINTENANCE_TYPE',
    'ADD_PASTURE_MAINTENANCE_TYPE',
  ],
  ['RESET_PERFORM_ACTIVITY_REQUEST'],
);

/**
 * Names of the operations that save an activity: one for each activity kind, and `PERFORM_ACTIVITY`
 * for kinds that the app does not know but the server does.
 */
export type SaveActivityOperation =
  (typeof activityKinds)[ActivityKind]['actionStem'] | 'PERFORM_ACTIVITY';
const PERFORM_OPERATIONS: readonly SaveActivityOperation[] = [
  ...Object.values(activityKinds).map(({ actionStem }) => actionStem),
  'PERFORM_ACTIVITY',
];

const PERFORM_ACTIONS = types(PERFORM_OPERATIONS);

const WORKER_ACTIONS = types([
  'GET_WORKER',
  'ADD_WORKER',
  'UPDATE_WORKER',
  'RESEND_WORKER_INVITE',
  'DELETE_WORKER',
]);

const USER_PREFERENCES_ACTIONS = types(['UPDATE_USER_PREFERENCES']);

const REPORTS_ACTIONS = types([
  'GET_CATTLE_PDF_REPORTS',
  'UPDATE_CATTLE_PDF_REPORTS',
  'SAVE_DEVICE_ID',
]);

const CONTACT_US_FORM_ACTIONS = types(['CONTACT_US_FORM']);

const FINANCE_ACTIONS = types(
  ['ADD_FINANCE', 'DELETE_FINANCE', 'ADD_FINANCE_DETAIL'],
  ['FINANCE_ASSERT_FILTERS', 'FINANCE_RESET_FILTERS'],
);

/**
 * Redux action that the app dispatches after it has converted the database of an earlier version.
 */
const MIGRATION_ACTION = types([], ['DATA_SUCCESS']);

const FORM_ACTION = types(['GET_FORM', 'UPDATE_FORM'], ['RESET_FORM']);

const NOTIFICATION_ACTION = types(['GET_NOTIFICATION'], ['READ_NOTIFICATION_COUNT_SUCCESS']);

const CALENDAR_ACTION = types([
  'ADD_NEW_EVENT',
  'UPDATE_EVENT',
  'DELETE_EVENT',
  'GET_DASHBOARD_TASK_WIDGET',
]);

const COMMON_ENUMS_ACTIONS = types([
  // The action `GET_COMMON_ENUM` is also in `ENUMS_ACTIONS`.
  'GET_COMMON_ENUM',
  'ADD_COMMON_ENUM',
  'UPDATE_COMMON_ENUM',
  'DELETE_COMMON_ENUM',
]);

const DASHBOARD_ACTIONS = types(
  ['GET_MILK_PRODUCTION_WIDGET', 'GET_DRY_PERIOD_WIDGET', 'GET_COWS_READY_FOR_MILKING_WIDGET'],
  ['DASHBOARD_READ'],
);

/**
 * Redux actions that copy lists from the database into the store. The payload of each action is `{
 * data: rows }`.
 */
const OFFLINE_DB_TO_STATE = types(
  [],
  [
    'EAR_TAG_COLOR',
    'PASTURE',
    'GROUP',
    'USER_PREFERENCES',
    'ACTIVITIES_TYPE',
    'WORKER',
    'CATTLE_REPORTS',
    'ACTIVITY_REPORTS',
    'GENERAL_COMMON_ENUM',
    'ACTIVITIES_FROM',
    'PASTURE_MAINTENANCE_TYPE',
    'GET_ENTITY_TYPE',
  ],
);

const KNOWLEDGE_BASE_ACTIONS = types(['GET_KNOWLEDGE_BASE']);

const UPLOAD_MEDIA_ACTIONS = types(['ADD_UPLOAD_MEDIA', 'UPDATE_UPLOAD_MEDIA']);

const APP_ACTIONS = types(
  ['SYNC_LOADER'],
  [
    'SYNC_SUCCESS_SUCCESS',
    'SYNC_ERROR_SUCCESS',
    'SYNC_RESET',
    'SET_SYNC_TIME',
    'RESET_SYNC_TIME',
    'RECORDS_REFUSED',
    'RESTORED',
  ],
);

const NETWORK_ACTION = types(['NETWORK']);

/** All types of Redux actions by name. */
export const ACTION_TYPES = {
  ...AUTH_ACTIONS,
  ...ENUMS_ACTIONS,
  ...ANIMAL_ACTIONS,
  ...ACTIVITY_ACTIONS,
  ...PERFORM_ACTIONS,
  ...WORKER_ACTIONS,
  ...USER_PREFERENCES_ACTIONS,
  ...REPORTS_ACTIONS,
  ...CONTACT_US_FORM_ACTIONS,
  ...FINANCE_ACTIONS,
  ...MIGRATION_ACTION,
  ...FORM_ACTION,
  ...NOTIFICATION_ACTION,
  ...CALENDAR_ACTION,
  ...COMMON_ENUMS_ACTIONS,
  ...DASHBOARD_ACTIONS,
  ...OFFLINE_DB_TO_STATE,
  ...KNOWLEDGE_BASE_ACTIONS,
  ...UPLOAD_MEDIA_ACTIONS,
  ...APP_ACTIONS,
  ...NETWORK_ACTION,
};

export type ActionName = keyof typeof ACTION_TYPES;
export type DatabaseListType = keyof typeof OFFLINE_DB_TO_STATE;

type StemOf<Name> = Name extends `${infer Stem}_REQUEST`
  ? Triple<Stem> extends ActionName
    ? Stem
    : never
  : never;
/**
 * Names of the operations that dispatch Redux actions at their start (`…_REQUEST`), after a success
 * (`…_SUCCESS`) and after a failure (`…_FAILURE`).
 */
export type AsyncOperation = StemOf<ActionName>;
