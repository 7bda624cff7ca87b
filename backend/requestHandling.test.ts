import { activityBody, animalFormBody, newCalfBody, signIn } from './client';
import { type Backend, startBackend } from './server';

let backend: Backend;
beforeAll(async () => {
  backend = await startBackend({ ranch: 'empty' });
});
afterAll(() => backend.close());
afterEach(() => backend.faults([]));

const last = () => backend.requests().at(-1);

test.each([
  ['an unknown field', { name: 'East', description: '', colour: 'green' }, /"colour"/],
  ['a missing field', { name: 'East' }, /^description: /],
  ['a wrong type', { name: 7, description: '' }, /^name: .*string/],
  [
    'a date in another form',
    { name: 'East', description: '', paymentDate: '2026-05-01' },
    /^paymentDate: /,
  ],
  [
    'a day that no calendar has',
    { name: 'East', description: '', paymentDate: '2026-02-30T12:00:00.000Z' },
    /^paymentDate: /,
  ],
  [
    'an open outline',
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
])('%s is refused by name, and recorded', async (_, body, problem) => {
  const owner = await signIn(backend);
  const answer = await owner.post('/common/pastures/add', body);
  expect(answer).toMatchObject({ httpStatus: 200, statusCode: 400, success: false });
  expect(answer.errors).toEqual([expect.stringMatching(problem)]);
  expect(last()).toMatchObject({ path: '/common/pastures/add', body, problems: answer.errors });
});

test('whatever a request names has to be on the ranch, deep inside a body too', async () => {
  const owner = await signIn(backend);
  await owner.post('/common/cattle-groups/add', { name: 'Heifers', description: '' });
  const at = '2026-03-10T17:00:00.000Z';
  const weighed = { animals: [{ animalId: 77, date: at, weight: '300' }], activityPerformDate: at };
  const finance = {
    financeTypeId: 2,
    financeDetailId: 1,
    recordDate: at,
    paymentDate: at,
    notes: '',
    isDeleted: false,
    amount: 5,
    priceUnitId: '5',
    administratedById: 1,
  };
  const bodies: [path: string, body: object, problem: string][] = [
    ['/animals/add', newCalfBody('A1', { breedId: 77 }), 'breedId: There is no Breed 77'],
    [
      '/animals/add',
      newCalfBody('A1', { cattleGroupIds: [1, 77] }),
      'cattleGroupIds.1: There is no group 77',
    ],
    [
      '/animals/add',
      animalFormBody({ visualId: 'A1', sireId: 77 }),
      'sireId: There is no animal 77',
    ],
    [
      '/activities/weight-measurement',
      activityBody('batch', weighed),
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
    expect(last()?.problems).toEqual(errors);
  }
  expect((await owner.post('/finance/add-edit', finance)).success).toBe(true);
});

test('an unknown path is a fault of the request too', async () => {
  const owner = await signIn(backend);
  expect((await owner.get('/common/pasture')).httpStatus).toBe(404);
  expect(last()?.problems).toHaveLength(1);
});

test('the record of requests hides tokens and passwords but tells tokens apart', async () => {
  const before = last()?.number;
  const owner = await signIn(backend);
  await owner.get('/common/ranches');
  const requests = backend.requests(before);
  expect(requests.map(({ path }) => path)).toEqual(['/account/login', '/common/ranches']);
  const [login, ranches] = requests;
  expect(login?.body).toEqual({ email: 'owner@example.com', password: '…' });
  const authorization = ranches?.headers.authorization;
  expect(authorization).toMatch(/^….{4}$/);
  expect(login?.answer).toMatchObject({ result: { token: authorization } });
});

test('bodies that are a bare number or a bare list, and the same field again and again', async () => {
  const owner = await signIn(backend);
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

describe('faults', () => {
  const pastures = async () =>
    (await (await signIn(backend)).get('/common/pastures')).result.length;
  const add = async (name: string) =>
    (await signIn(backend)).post('/common/pastures/add', { name, description: '' });

  test('a dropped request does nothing, a dropped answer comes after the work', async () => {
    const before = await pastures();
    const path = '/common/pastures/add';
    backend.faults([
      { path, times: 1, drop: 'request' },
      { path, times: 1, drop: 'answer' },
    ]);
    await expect(add('Lost')).rejects.toThrow();
    expect(await pastures()).toBe(before);
    await expect(add('Kept')).rejects.toThrow();
    expect(await pastures()).toBe(before + 1);
    expect((await add('Plain')).success).toBe(true);
  });

  test('an answer that is cut short names fewer entries than the work had', async () => {
    const owner = await signIn(backend);
    await add('East');
    await add('West');
    backend.faults([{ path: '/common/pastures', times: 1, entries: 1 }]);
    expect((await owner.get('/common/pastures')).result).toHaveLength(1);
    expect((await owner.get('/common/pastures')).result.length).toBeGreaterThan(1);
  });

  test('a status and a body in place of the work, as often as asked, after a delay', async () => {
    const body = { statusCode: 500, success: false, message: 'Down', errors: [] };
    backend.faults([{ method: 'GET', path: 'common/*', times: 2, status: 503, body, delayMs: 30 }]);
    const owner = await signIn(backend);
    const start = performance.now();
    expect(await owner.get('/common/ranches')).toEqual({ httpStatus: 503, ...body });
    expect(performance.now() - start).toBeGreaterThan(25);
    expect((await owner.get('/common/language')).httpStatus).toBe(503);
    expect((await owner.get('/common/ranches')).httpStatus).toBe(200);
  });
});

test('the development door can stay closed', async () => {
  const closed = await startBackend({ ranch: 'empty', development: false });
  expect((await fetch(`${closed.url}/dev/requests`)).status).toBe(404);
  await closed.close();
});

test('a push reaches the browser that its user signed in on, also when it listens only later', async () => {
  const owner = await signIn(backend);
  await owner.post('/account/add-device-detail', { deviceId: 'browser-1', platform: 'android' });
  const push = { title: 'Calving', body: 'L014 is due', data: { notificationTypeId: 7 } };
  expect(backend.push({ email: 'owner@example.com', ...push })).toBe(1);
  const stop = new AbortController();
  const stream = await fetch(`${backend.url}/dev/pushes?deviceId=browser-1`, {
    signal: stop.signal,
  });
  const reader = stream.body?.pipeThrough(new TextDecoderStream()).getReader();
  let heard = '';
  while (!heard.includes('data: ')) heard += (await reader?.read())?.value;
  stop.abort();
  expect(JSON.parse(heard.slice(heard.indexOf('data: ') + 6))).toEqual(push);
});

test('pictures come back under the name they were sent with', async () => {
  const owner = await signIn(backend);
  const form = new FormData();
  form.append('type', '2');
  form.append('isPublic', 'false');
  form.append('file', new Blob(['picture'], { type: 'image/jpeg' }), 'Höhe 1.jpg');
  const { result } = await owner.upload('/common/upload-media', form);
  expect(result).toMatchObject([{ fileName: 'Höhe 1.jpg' }]);
  expect(await (await fetch(result[0].url)).text()).toBe('picture');
});

test('texts are complete without signing in, come small, and once', async () => {
  const ask = (headers: Record<string, string>) =>
    fetch(`${backend.apiUrl}/translation/mobile`, { headers });
  const first = await ask({});
  expect((await first.json()).result).toMatchObject({ WEANING: 'Weaning' });
  expect(first.headers.get('content-encoding')).toMatch(/br|zstd|gzip/);
  const tag = first.headers.get('etag') ?? '';
  expect((await ask({ 'if-none-match': tag })).status).toBe(304);
  expect((await ask({ 'if-none-match': 'W/"older"' })).status).toBe(200);
});

test('nothing of the ranch stays in a cache', async () => {
  const { authorization } = await signIn(backend);
  const answer = await fetch(`${backend.apiUrl}/common/ranches`, { headers: { authorization } });
  expect(answer.headers.get('cache-control')).toBe('no-store');
});
