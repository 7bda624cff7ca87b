import type { Action } from './payloads';
import type { State } from './store';

type Sent = [Action['type'], unknown?];

/** A store of its own, after these actions. */
function after(...sent: Sent[]): State {
  let state: State | undefined;
  jest.isolateModules(() => {
    const { store } = require('./store') as typeof import('./store');
    for (const [type, payload] of sent) store.dispatch({ type, payload } as never);
    state = store.getState();
  });
  return state as State;
}

const one = { sv_id: 1, name: 'One' };
const two = { sv_id: 2, name: 'Two' };
const three = { sv_id: 3, name: 'Three' };
const ones = { sv_id: 1, name: 'One again' };

const cases: [string, Sent[], (state: State) => unknown, unknown][] = [
  [
    'a new pasture comes first, a changed one keeps its place, a strange one stays out',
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
    'an asked filter keeps empty lists and drops what is no filter',
    [['ASSERT_FILTERS', { SEX: [], VISUAL_ID: '', DELETED_ANIMAL: 0, OWNERSHIP: 2, pageNo: 4 }]],
    ({ animal }) => [
      Object.keys(animal.animalFilters).length,
      Object.entries(animal.animalFilters).filter(([, value]) => value !== null),
    ],
    [
      31,
      [
        ['SEX', []],
        ['OWNERSHIP', 2],
      ],
    ],
  ],
  [
    'a refused sign-up leaves the language that was chosen before it',
    [['SELECT_LANGUAGE_SUCCESS', one], ['SIGNUP_REQUEST'], ['SIGNUP_FAILURE', new Error('No')]],
    ({ user }) => user.language,
    one,
  ],
  [
    'a worker who comes again moves to the end, and one who leaves is still known',
    [
      ['WORKER', { data: [one, two] }],
      ['ADD_WORKER_SUCCESS', { addNewWorker: ones }],
      ['DELETE_WORKER_SUCCESS', { workers: [ones] }],
    ],
    ({ worker }) => worker.workers,
    [{ ...two, isDeleted: true }, ones],
  ],
  [
    'a list that changes leaves the other lists',
    [
      ['GENERAL_COMMON_ENUM', { data: { Breed: [one], DeathCause: [two] } }],
      ['DELETE_COMMON_ENUM_SUCCESS', { Breed: [] }],
    ],
    ({ commonEnum }) => commonEnum.commonEnum,
    { Breed: [], DeathCause: [two] },
  ],
  [
    'pictures come one by one or together',
    [
      ['ADD_UPLOAD_MEDIA_SUCCESS', one],
      ['ADD_UPLOAD_MEDIA_SUCCESS', [two, three]],
    ],
    ({ uploadMedia }) => uploadMedia.uploadedMedia,
    [one, two, three],
  ],
  [
    'a notification pull made offline keeps the count of the unread',
    [['GET_NOTIFICATION_SUCCESS', { totalUnread: 4 }], ['GET_NOTIFICATION_SUCCESS']],
    ({ notification }) => notification.totalUnreadCount,
    4,
  ],
  [
    'preferences that could not be read stay as they were',
    [
      ['USER_PREFERENCES', { data: one }],
      ['USER_PREFERENCES', {}],
    ],
    ({ userPreferences }) => userPreferences.userPreferences,
    one,
  ],
  [
    'an operation whose types have odd texts',
    [['CONTACT_US_REASONS_SUCCESS', { contactReason: [one] }]],
    ({ enums }) => enums.contactReason,
    [one],
  ],
];

test.each(cases)('%s', (_, sent, seen, expected) => {
  expect(seen(after(...sent))).toEqual(expected);
});

test('the next person sees nothing of the last one', () => {
  const language = { id: 2, name: 'Spanish', locale: 'es-ES' };
  const ranch = after(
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
