import type { ResponseEnvelope } from './http/apiResponsesAndErrors';
import type { Backend } from './server';

/**
 * Parsed response of the server. `result` has no type, because each endpoint returns another
 * format.
 */
interface ClientResponse extends Omit<ResponseEnvelope, 'result'> {
  httpStatus: number;
  // biome-ignore lint/suspicious/noExplicitAny: tests read the fields that they expect, and fail if one is missing.
  result: any;
}

const HEADERS = {
  Organization: 'ranch-records',
  'Request-Origin': 'mobile',
  os_version: 'android',
  app_version: '1.0.0',
  'X-TimeZone': 'America/Denver',
};

/** Small HTTP client for the server's API. Tests also use it to simulate a second phone. */
export const createApiClient = (apiUrl: string, token = '') => {
  const send = async (path: string, init: RequestInit): Promise<ClientResponse> => {
    const authorization = token && { Authorization: `Bearer ${token}` };
    const headers = { ...HEADERS, ...authorization, ...init.headers };
    const response = await fetch(apiUrl + path, { ...init, headers });
    return {
      httpStatus: response.status,
      ...((await response.json()) as ResponseEnvelope),
    } as ClientResponse;
  };
  return {
    authorization: `Bearer ${token}`,
    get: (path: string) => send(path, { method: 'GET' }),
    post: (path: string, body: unknown) =>
      send(path, {
        method: 'POST',
        body: JSON.stringify(body),
        headers: { 'Content-Type': 'application/json' },
      }),
    upload: (path: string, body: FormData) => send(path, { method: 'POST', body }),
  };
};

export type ApiClient = ReturnType<typeof createApiClient>;

export const DEMO_OWNER_LOGIN = { email: 'owner@example.com', password: 'demo-ranch-1' };

/** Sign-up data of a test user who owns a second ranch. */
export const SECOND_RANCH_SIGN_UP = {
  fullName: 'Eve',
  ranch: 'Next Door',
  email: 'eve@example.com',
  password: 'x',
  languageId: 1,
  channelNote: '',
};

export const createSignedInClient = async (
  { apiUrl }: Pick<Backend, 'apiUrl'>,
  login = DEMO_OWNER_LOGIN,
) => {
  const response = await createApiClient(apiUrl).post('/account/login', login);
  return createApiClient(apiUrl, response.result.token);
};

/**
 * Returns the request body of an activity. `kindFields` contains the fields that only this activity
 * kind has.
 */
export const createActivityBody = (frontendBatchId: string, kindFields: object) => ({
  notes: '',
  activityCreatedOn: '2026-03-10T17:00:00.000Z',
  validate: false,
  frontendBatchId,
  ...kindFields,
});

/**
 * Returns the request body by which a phone sends a new calf that it has stored without a
 * connection.
 */
export const createNewCalfBody = (frontendBatchId: string, changes: object = {}) => ({
  visualId: frontendBatchId,
  eid: '',
  color: '',
  colorCode: '',
  colorId: null,
  animalGenderId: 2,
  animalStatusId: 1,
  pastureId: null,
  breedId: 1,
  birthDate: '2026-01-05T18:00:00.000Z',
  animalConceptionTypeId: '',
  sireId: null,
  damId: null,
  birthWeight: 82,
  animalTypeId: 3,
  weaningDate: '',
  weaningWeight: null,
  yearlingDate: '',
  castrationDate: '',
  weight: null,
  yearlingWeight: null,
  animalOwnershipTypeId: 2,
  cattleGroupIds: [],
  deathDate: '',
  DeathCauseId: 0,
  castrationTypeId: 0,
  purchaseDate: '',
  purchasePrice: null,
  ownersName: '',
  breedStatusId: 1,
  frontendBatchId,
  expectedCalvingDate: '',
  name: '',
  notes: '',
  media: [],
  ...changes,
});

const fieldsWithValue = (fields: string, value: unknown) =>
  Object.fromEntries(fields.split(' ').map((field) => [field, value]));

/**
 * Returns the request body of the app's animal form. Nearly all fields are empty, except those in
 * `changes`.
 */
export const createAnimalRequestBody = (changes: object) => ({
  ...fieldsWithValue(
    'eid animalGenderId colorId breedId birthWeight weaningWeight yearlingWeight',
    null,
  ),
  ...fieldsWithValue(
    'animalConceptionTypeId sireId damId animalOwnershipTypeId cattleGroupId',
    null,
  ),
  ...fieldsWithValue('purchasePrice purchaseWeight color colorCode financeAgentId', null),
  ...fieldsWithValue(
    'birthDate weaningDate yearlingDate castrationDate deathDate deathCauseDate',
    '',
  ),
  ...fieldsWithValue('purchaseDate expectedCalvingDate ownersName name notes', ''),
  ...fieldsWithValue('cattleGroupIds DeathCauseId deathCauseId deathCauseIds uploadedFileIds', []),
  ...fieldsWithValue('castrationTypeId breedStatusId', 0),
  animalStatusId: 1,
  animalTypeId: 3,
  multiGroupIds: '[]',
  frontendBatchId: '123123',
  ...changes,
});
