import { type Backend, startBackend } from '../../../backend/server';
import { signIn, startPhone } from '../../../tests/helpers/phone';

let backend: Backend;
afterEach(() => backend.close());

test('an interrupted first pull of activities continues where it stopped', async () => {
  backend = await startBackend({ ranch: { animals: 50, activities: 900 } });
  const phone = await startPhone(backend.apiUrl);
  await signIn(phone);
  await phone.pullAnimals();
  backend.faults([
    { path: '/activities', times: 3 },
    { path: '/activities', drop: 'answer' },
  ]);
  await expect(phone.pullActivities()).rejects.toThrow('No Internet Connection');
  const restarted = await startPhone(backend.apiUrl, phone.hardware.current);
  const rows = async () =>
    (await Promise.all(restarted.syncedActivityKinds.map(({ manager }) => manager.all()))).flat();
  expect((await rows()).length).toBeGreaterThan(500);

  backend.faults([]);
  await restarted.pullActivities();
  expect(await rows()).toHaveLength(900);
  await restarted.pullActivities();
  const answers = backend.requests().map(({ answer }) => answer);
  expect(answers).toContainEqual(expect.objectContaining({ result: { activites: [], total: 0 } }));
});

test('a malformed activity does not stop the others', async () => {
  backend = await startBackend({ ranch: 'empty' });
  const phone = await startPhone(backend.apiUrl);
  await signIn(phone);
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
  const rows = await Promise.all(phone.syncedActivityKinds.map(({ manager }) => manager.all()));
  expect(rows.flat()).toMatchObject([
    { sv_id: 3, weight: '' },
    { sv_id: 5, movementDate: 0 },
    { sv_id: 6, activityFormData: [{ dataKey: 'notes', dataValue: 'lame' }] },
  ]);
});

test('an activity of a type that the app does not know is recorded, sent and shown on another phone', async () => {
  backend = await startBackend();
  const [here, there] = await Promise.all([1, 2].map(() => startPhone(backend.apiUrl)));
  if (!here || !there) return;
  for (const phone of [here, there]) {
    await signIn(phone);
    await phone.pullAnimals();
    await phone.pullActivityTypes();
    await phone.pullForms();
  }
  const type = await here.ActivityTypeManager.byServerId(33);
  const cows = (await here.AnimalManager.all()).slice(0, 2);
  const now = new Date();
  await here.syncedActivityKindsByName.treatment.add({
    userId: 1,
    activityTypeId: 33,
    activityType: type?.name ?? '',
    activityDate: now,
    activityCreatedOn: now,
    movementDate: now,
    notes: 'Calm',
    animals: cows.map(({ id, sv_id }) => ({ id: sv_id, animalLocalId: id })),
    formDataKey: type?.formKey ?? '',
    activityFormData: [
      { dataKey: 'HoofFindingId', dataValue: 3 },
      { dataKey: 'HoofTrimmer', dataValue: 'Lee' },
      { dataKey: 'Notes', dataValue: 'Calm' },
    ],
  });
  expect(await here.syncedActivityKindsByName.treatment.push()).toBe(true);

  await there.pullActivities();
  await there.getBatches();
  const today = { start: now.getTime() - 60_000, end: now.getTime() + 60_000 };
  const [entry] = await there.getActivityHistoryPage(today);
  const t = (key: string) => (key === 'HOOF_TRIMMING' ? 'Recorte de pezuñas' : key);
  const types = await there.ActivityTypeManager.all();
  const units = { WeightUnit: 'lbs', CurrencyUnit: '$' };
  if (!entry) throw new Error('The history lacks it');
  expect(there.activityName(entry.first, t, types)).toBe('Recorte de pezuñas');
  expect(entry.counts).toBe(2);
  expect(await there.getActivityDetails(entry, t, units)).toMatchObject({
    facts: expect.arrayContaining([
      { label: 'FINDINGS', value: 'Sole Ulcer' },
      { label: 'HOOF_TRIMMER', value: 'Lee' },
    ]),
    notes: 'Calm',
  });
});
