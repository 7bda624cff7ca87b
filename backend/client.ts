import type { ResponseEnvelope } from './http/response';
import type { Backend } from './server';

/** An answer as it arrives; tests look into `result` as into any JSON. */
interface ClientResponse extends Omit<ResponseEnvelope, 'result'> {
  httpStatus: number;
  // biome-ignore lint/suspicious/noExplicitAny: a test reads what it expects, and fails if it is not there.
  result: any;
}

const HEADERS = {
  Organization: 'ranch-records',
  'Request-Origin': 'mobile',
  os_version: 'android',
  app_version: '1.0.0',
  'X-TimeZone': 'America/Denver',
};

/** Speaks to the API as plainly as possible: for tests, and for whoever plays the second phone. */
export const createApiClient = (apiUrl: string, token = '') => {
  const ask = async (path: string, init: RequestInit): Promise<ClientResponse> => {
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
    get: (path: string) => ask(path, { method: 'GET' }),
    post: (path: string, body: unknown) =>
      ask(path, {
        method: 'POST',
        body: JSON.stringify(body),
        headers: { 'Content-Type': 'application/json' },
      }),
    upload: (path: string, body: FormData) => ask(path, { method: 'POST', body }),
  };
};

export type ApiClient = ReturnType<typeof createApiClient>;

export const DEMO_OWNER = { email: 'owner@example.com', password: 'demo-ranch-1' };

/** Signs up with a ranch of her own. */
export const NEIGHBOR_SIGN_UP = {
  fullName: 'Eve',
  ranch: 'Next Door',
  email: 'eve@example.com',
  password: 'x',
  languageId: 1,
  channelNote: '',
};

export const signIn = async ({ apiUrl }: Pick<Backend, 'apiUrl'>, login = DEMO_OWNER) => {
  const answer = await createApiClient(apiUrl).post('/account/login', login);
  return createApiClient(apiUrl, answer.result.token);
};

/** What every recorded activity carries. */
export const activityBody = (frontendBatchId: string, own: object) => ({
  notes: '',
  activityCreatedOn: '2026-03-10T17:00:00.000Z',
  validate: false,
  frontendBatchId,
  ...own,
});

/** A calf as a phone sends one that was recorded on it. */
export const newCalfBody = (frontendBatchId: string, own: object = {}) => ({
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
  ...own,
});

const each = (fields: string, value: unknown) =>
  Object.fromEntries(fields.split(' ').map((field) => [field, value]));

/** What the animal form sends of an animal that little is known about. */
export const animalFormBody = (own: object) => ({
  ...each('eid animalGenderId colorId breedId birthWeight weaningWeight yearlingWeight', null),
  ...each('animalConceptionTypeId sireId damId animalOwnershipTypeId cattleGroupId', null),
  ...each('purchasePrice purchaseWeight color colorCode financeAgentId', null),
  ...each('birthDate weaningDate yearlingDate castrationDate deathDate deathCauseDate', ''),
  ...each('purchaseDate expectedCalvingDate ownersName name notes', ''),
  ...each('cattleGroupIds DeathCauseId deathCauseId deathCauseIds uploadedFileIds', []),
  ...each('castrationTypeId breedStatusId', 0),
  animalStatusId: 1,
  animalTypeId: 3,
  multiGroupIds: '[]',
  frontendBatchId: '123123',
  ...own,
});
