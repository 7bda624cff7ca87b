import {
  createActivityBody,
  createAnimalRequestBody,
  createNewCalfBody,
  createSignedInClient,
} from './apiClientForTests';
import { type Backend, startBackend } from './server';

let backend: Backend;
beforeAll(async () => {
  backend = await startBackend({ ranch: 'empty' });
});
afterAll(() => backend.close());
afterEach(() => backend.faults([]));

const lastRequest = () => backend.requests().at(-1);

test.each([
  ['an unknown field', { name: 'East', description: '', colour: 'green' }, /"colour"/],
  ['a missing field', { name: 'East' }, /^description: /],
  ['a wrong type', { name: 7, description: '' }, /^name: .*string/],
  [
    'a date in the wrong format',
    { name: 'East', description: '', paymentDate: '2026-05-01' },
    /^paymentDate: /,
  ],
  [
    'a day that does not exist',
    { name: 'East', description: '', paymentDate: '2026-02-30T12:00:00.000Z' },
    /^paymentDate: /,
  ],
  [
    'a polygon that does not end with its first point',
    {
      name: 'East',
      description: '',
      polygon: [
        { item1: 1, item2: 2 },
        { item1: 1, item2: 3 },
      ],
    },
    /^polygon: /,
  ],
])('%s is rejected with the name of the field, and logged', async (_, body, problem) => {
  const owner = await createSignedInClient(backend);
  const answer = await owner.post('/common/pastures/add', body);
  expect(answer).toMatchObject({ httpStatus: 200, statusCode: 400, success: false });
  expect(answer.errors).toEqual([expect.stringMatching(problem)]);
  expect(lastRequest()).toMatchObject({
    path: '/common/pastures/add',
    body,
    problems: answer.errors,
  });
});

test('a request with an id that does not exist on the ranch is rejected, also in nested fields', async () => {
  const owner = await createSignedInClient(backend);
  await owner.post('/common/cattle-groups/add', { name: 'Heifers', description: '' });
  const date = '2026-03-10T17:00:00.000Z';
  const weighing = { animals: [{ animalId: 77, date, weight: '300' }], activityPerformDate: date };
  const finance = {
    financeTypeId: 2,
    financeDetailId: 1,
    recordDate: date,
    paymentDate: date,
    notes: '',
    isDeleted: false,
    amount: 5,
    priceUnitId: '5',
    administratedById: 1,
  };
  const bodies: [path: string, body: object, problem: string][] = [
    ['/animals/add', createNewCalfBody('A1', { breedId: 77 }), 'breedId: There is no Breed 77'],
    [
      '/animals/add',
      createNewCalfBody('A1', { cattleGroupIds: [1, 77] }),
      'cattleGroupIds.1: There is no group 77',
    ],
    [
      '/animals/add',
      createAnimalRequestBody({ visualId: 'A1', sireId: 77 }),
      'sireId: There is no animal 77',
    ],
    [
      '/activities/weight-measurement',
      createActivityBody('batch', weighing),
      'animals.0.animalId: There is no animal 77',
    ],
    [
      '/finance/add-edit',
      { ...finance, financeVendorId: 77 },
      'financeVendorId: There is no FinanceVendor 77',
    ],
    ['/finance/add-edit', { ...finance, priceUnitId: '77' }, 'priceUnitId: must be'],
  ];
  for (const [path, body, problem] of bodies) {
    const { success, errors } = await owner.post(path, body);
    expect([success, errors]).toEqual([false, [expect.stringContaining(problem)]]);
    expect(lastRequest()?.problems).toEqual(errors);
  }
  expect((await owner.post('/finance/add-edit', finance)).success).toBe(true);
});

test('a request with an unknown path has status 404 and is logged with a problem', async () => {
  const owner = await createSignedInClient(backend);
  expect((await owner.get('/common/pasture')).httpStatus).toBe(404);
  expect(lastRequest()?.problems).toHaveLength(1);
});

test('the request log masks passwords, and tokens except their last four characters', async () => {
  const before = lastRequest()?.number;
  const owner = await createSignedInClient(backend);
  await owner.get('/common/ranches');
  const requests = backend.requests(before);
  expect(requests.map(({ path }) => path)).toEqual(['/account/login', '/common/ranches']);
  const [login, ranches] = requests;
  expect(login?.body).toEqual({ email: 'owner@example.com', password: '…' });
  const authorization = ranches?.headers.authorization;
  expect(authorization).toMatch(/^….{4}$/);
  expect(login?.answer).toMatchObject({ result: { token: authorization } });
});

test('accepts a number or a list as the body, and a query with a repeated parameter', async () => {
  const owner = await createSignedInClient(backend);
  expect((await owner.post('/animals/remove', 5)).errors).toEqual([
    'There is no animal 5 on this ranch.',
  ]);
  expect((await owner.post('/animals/bulkUpdate', [])).success).toBe(true);
  const lists = await owner.get('/enums?Enums=AnimalType&Enums=Breed');
  expect(lists.result.map(({ enumKey }: { enumKey: string }) => enumKey)).toEqual([
    'AnimalType',
    'Breed',
  ]);
  expect((await owner.get('/reports/get-by-category?&reportTypeId=1')).success).toBe(true);
});

describe('fault injection', () => {
  const countPastures = async () =>
    (await (await createSignedInClient(backend)).get('/common/pastures')).result.length;
  const addPasture = async (name: string) =>
    (await createSignedInClient(backend)).post('/common/pastures/add', { name, description: '' });

  test('a dropped request changes nothing, a dropped response changes the data', async () => {
    const before = await countPastures();
    const path = '/common/pastures/add';
    backend.faults([
      { path, times: 1, drop: 'request' },
      { path, times: 1, drop: 'answer' },
    ]);
    await expect(addPasture('Lost')).rejects.toThrow();
    expect(await countPastures()).toBe(before);
    await expect(addPasture('Kept')).rejects.toThrow();
    expect(await countPastures()).toBe(before + 1);
    expect((await addPasture('Plain')).success).toBe(true);
  });

  test('`entries` shortens the lists in a response', async () => {
    const owner = await createSignedInClient(backend);
    await addPasture('East');
    await addPasture('West');
    backend.faults([{ path: '/common/pastures', times: 1, entries: 1 }]);
    expect((await owner.get('/common/pastures')).result).toHaveLength(1);
    expect((await owner.get('/common/pastures')).result.length).toBeGreaterThan(1);
  });

  test('`status` and `body` replace the response `times` times, after `delayMs`', async () => {
    const body = { statusCode: 500, success: false, message: 'Down', errors: [] };
    backend.faults([{ method: 'GET', path: 'common/*', times: 2, status: 503, body, delayMs: 30 }]);
    const owner = await createSignedInClient(backend);
    const start = performance.now();
    expect(await owner.get('/common/ranches')).toEqual({ httpStatus: 503, ...body });
    expect(performance.now() - start).toBeGreaterThan(25);
    expect((await owner.get('/common/language')).httpStatus).toBe(503);
    expect((await owner.get('/common/ranches')).httpStatus).toBe(200);
  });
});

test('the development API can be turned off', async () => {
  const backend = await startBackend({ ranch: 'empty', development: false });
  expect((await fetch(`${backend.url}/dev/requests`)).status).toBe(404);
  await backend.close();
});

test('a push notification reaches the browser of its user, even if the browser connects later', async () => {
  const owner = await createSignedInClient(backend);
  await owner.post('/account/add-device-detail', {
    deviceId: 'browser-1',
    platform: 'android',
  });
  const notification = { title: 'Calving', body: 'L014 is due', data: { notificationTypeId: 7 } };
  expect(backend.push({ email: 'owner@example.com', ...notification })).toBe(1);
  const abortController = new AbortController();
  const stream = await fetch(`${backend.url}/dev/pushes?deviceId=browser-1`, {
    signal: abortController.signal,
  });
  const reader = stream.body?.pipeThrough(new TextDecoderStream()).getReader();
  let received = '';
  while (!received.includes('data: ')) received += (await reader?.read())?.value;
  abortController.abort();
  expect(JSON.parse(received.slice(received.indexOf('data: ') + 6))).toEqual(notification);
});

test('uploaded pictures can be downloaded and keep their file names', async () => {
  const owner = await createSignedInClient(backend);
  const form = new FormData();
  form.append('type', '2');
  form.append('isPublic', 'false');
  form.append('file', new Blob(['picture'], { type: 'image/jpeg' }), 'Höhe 1.jpg');
  const { result } = await owner.upload('/common/upload-media', form);
  expect(result).toMatchObject([{ fileName: 'Höhe 1.jpg' }]);
  expect(await (await fetch(result[0].url)).text()).toBe('picture');
});

test('the texts of the app need no sign-in, are compressed, and are cached by an ETag', async () => {
  const getTexts = (headers: Record<string, string>) =>
    fetch(`${backend.apiUrl}/translation/mobile`, { headers });
  const first = await getTexts({});
  expect((await first.json()).result).toMatchObject({ WEANING: 'Weaning' });
  expect(first.headers.get('content-encoding')).toMatch(/br|zstd|gzip/);
  const tag = first.headers.get('etag') ?? '';
  expect((await getTexts({ 'if-none-match': tag })).status).toBe(304);
  expect((await getTexts({ 'if-none-match': 'W/"older"' })).status).toBe(200);
});

test('responses with data of the ranch are not cached', async () => {
  const { authorization } = await createSignedInClient(backend);
  const response = await fetch(`${backend.apiUrl}/common/ranches`, { headers: { authorization } });
  expect(response.headers.get('cache-control')).toBe('no-store');
});
