import { type Backend, startBackend } from '../../../backend/server';
import { owner, startPhone } from '../../../tests/phone';

let backend: Backend;
afterEach(() => backend.close());

test('a first load that breaks off goes on with the last page that it has', async () => {
  backend = await startBackend({ ranch: { animals: 50, activities: 900 } });
  const phone = await startPhone(backend.apiUrl);
  await phone.store.dispatch(phone.login(owner));
  await phone.pullAnimals();
  backend.faults([
    { path: '/activities', times: 3 },
    { path: '/activities', times: 1, drop: 'answer' },
  ]);
  await expect(phone.pullActivities()).rejects.toThrow('No Internet Connection');
  const restarted = await startPhone(backend.apiUrl, phone.hardware.current);
  await restarted.pullActivities();
  await restarted.pullActivities();
  const asked = backend.requests().filter(({ path }) => path === '/activities');
  const pages = asked.map(({ query }) => (query as { PageNo: string }).PageNo);
  expect(pages.join(' ')).toBe('1 2 3 4 3 4 5 1');
  expect(asked.at(-1)?.query).toHaveProperty('ModifiedOn');
  const rows = await Promise.all(restarted.kinds.map(({ manager }) => manager.all()));
  expect(rows.flat()).toHaveLength(900);
});

test('a record that cannot be read holds back no other', async () => {
  backend = await startBackend({ ranch: 'empty' });
  const phone = await startPhone(backend.apiUrl);
  await phone.store.dispatch(phone.login(owner));
  const record = {
    activityTypeId: 9,
    animalId: 0,
    activityCreatedOn: '2026-07-01T16:30:00',
    activityWeaning: { date: '2026-07-01T16:30:00Z', weight: 0 },
  };
  const activites = [
    { ...record, id: 1, activityWeaning: undefined },
    { ...record, id: 2, activityCreatedOn: null },
    { ...record, id: 3 },
    { ...record, id: 4, activityTypeId: 5 },
    { ...record, id: 5, activityTypeId: 16 },
    { ...record, id: 6, activityTypeId: 31, observationResponse: null, notes: 'lame' },
  ];
  const envelope = { statusCode: 200, success: true, message: '', errors: [] };
  const body = {
    ...envelope,
    result: { activites, total: 6 },
    currentUtcDateTime: '2026-07-01T17:00:00Z',
  };
  backend.faults([{ path: '/activities', body }]);
  await phone.pullActivities();
  const rows = await Promise.all(phone.kinds.map(({ manager }) => manager.all()));
  expect(rows.flat()).toMatchObject([
    { sv_id: 3, weight: '' },
    { sv_id: 5, movementDate: 0 },
    { sv_id: 6, activityFormData: [{ dataKey: 'notes', dataValue: 'lame' }] },
  ]);
});
