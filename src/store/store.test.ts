import type { Action } from './actionPayloads';
import type { State } from './store';

type DispatchedAction = [Action['type'], unknown?];

/** Returns the content of a new Redux store after it has received the given actions. */
function stateAfter(...actions: DispatchedAction[]): State {
  let state: State | undefined;
  jest.isolateModules(() => {
    const { store } = require('./store') as typeof import('./store');
    for (const [type, payload] of actions) store.dispatch({ type, payload } as never);
    state = store.getState();
  });
  return state as State;
}

const one = { sv_id: 1, name: 'One' };
const two = { sv_id: 2, name: 'Two' };
const three = { sv_id: 3, name: 'Three' };
const ones = { sv_id: 1, name: 'One again' };

const cases: [string, DispatchedAction[], (state: State) => unknown, unknown][] = [
  [
    'a new pasture is added first, a changed one keeps its position, an unknown one is ignored',
    [
      ['GET_PASTURES_SUCCESS', { pastures: [one, two] }],
      ['ADD_PASTURE_SUCCESS', { addnewPasture: three }],
      ['UPDATE_PASTURE_SUCCESS', { updatepastures: ones }],
      ['UPDATE_PASTURE_SUCCESS', { updatepastures: { sv_id: 9 } }],
      ['UPDATE_PASTURE_SUCCESS', {}],
    ],
    ({ enums }) => enums.pastures,
    [three, ones, two],
  ],
  [
    'setting filters keeps empty lists and removes unknown properties',
    [['ASSERT_FILTERS', { SEX: [], VISUAL_ID: '', DELETED_ANIMAL: 0, OWNERSHIP: 2, pageNo: 4 }]],
    ({ animal }) => Object.entries(animal.animalFilters).filter(([, value]) => value !== null),
    [
      ['SEX', []],
      ['OWNERSHIP', 2],
    ],
  ],
  [
    'a rejected sign-up keeps the language that was chosen before it',
    [['SELECT_LANGUAGE_SUCCESS', one], ['SIGNUP_REQUEST'], ['SIGNUP_FAILURE', new Error('No')]],
    ({ user }) => user.language,
    one,
  ],
  [
    'a worker who is added again moves to the end, and a deleted worker stays in the list',
    [
      ['WORKER', { data: [one, two] }],
      ['ADD_WORKER_SUCCESS', { addNewWorker: ones }],
      ['DELETE_WORKER_SUCCESS', { workers: [ones] }],
    ],
    ({ worker }) => worker.workers,
    [{ ...two, isDeleted: true }, ones],
  ],
  [
    'a changed list of values leaves the other lists as they are',
    [
      ['GENERAL_COMMON_ENUM', { data: { Breed: [one], DeathCause: [two] } }],
      ['DELETE_COMMON_ENUM_SUCCESS', { Breed: [] }],
    ],
    ({ commonEnum }) => commonEnum.commonEnum,
    { Breed: [], DeathCause: [two] },
  ],
  [
    'pictures can be added one by one or together',
    [
      ['ADD_UPLOAD_MEDIA_SUCCESS', one],
      ['ADD_UPLOAD_MEDIA_SUCCESS', [two, three]],
    ],
    ({ uploadMedia }) => uploadMedia.uploadedMedia,
    [one, two, three],
  ],
  [
    'a notification pull without a connection keeps the number of unread notifications',
    [['GET_NOTIFICATION_SUCCESS', { totalUnread: 4 }], ['GET_NOTIFICATION_SUCCESS']],
    ({ notification }) => notification.totalUnreadCount,
    4,
  ],
  [
    'an action without preferences keeps the old ones',
    [
      ['USER_PREFERENCES', { data: one }],
      ['USER_PREFERENCES', {}],
    ],
    ({ userPreferences }) => userPreferences.userPreferences,
    one,
  ],
  [
    'contact reasons are stored although the value of their action type differs from its name',
    [['CONTACT_US_REASONS_SUCCESS', { contactReason: [one] }]],
    ({ enums }) => enums.contactReason,
    [one],
  ],
];

test.each(cases)('%s', (_, actions, seen, expected) => {
  expect(seen(stateAfter(...actions))).toEqual(expected);
});

test('signing out removes the data of the user from the store and keeps the languages', () => {
  const language = { id: 2, name: 'Spanish', locale: 'es-ES' };
  const ranch = stateAfter(
    ['GET_LANGUAGE_SUCCESS', { data: { result: [language] } }],
    ['GET_PASTURES_SUCCESS', { pastures: [one] }],
    ['ASSERT_ANIMAL_LIST', [one]],
    ['GET_CALVING_COWS_SUCCESS', [one]],
    ['WORKER', { data: [one] }],
    ['FINANCE_ASSERT_FILTERS', { INCOME_EXPENSE_DETAIL: one.name }],
    ['GET_DASHBOARD_TASK_WIDGET_SUCCESS', { data: [one] }],
    ['GENERAL_COMMON_ENUM', { data: { Breed: [one] } }],
    ['ACTIVITIES_FROM', { data: [one] }],
    ['CATTLE_REPORTS', { data: one }],
    ['GET_DRY_PERIOD_WIDGET_SUCCESS', { data: [one] }],
    ['ADD_UPLOAD_MEDIA_SUCCESS', one],
    ['USER_PREFERENCES', { data: one }],
    ['LOGOUT_SUCCESS'],
  );
  expect(JSON.stringify(ranch)).not.toContain(one.name);
  expect(ranch.enums.languages).toEqual([language]);
});
