import { type ApiClient, activityBody, animalFormBody, newCalfBody, signIn } from '../client';
import type { toTaskResponse } from '../ranch/tasks';
import { type Backend, startBackend } from '../server';

let backend: Backend;
let owner: ApiClient;
let animal: number;
beforeAll(async () => {
  backend = await startBackend({ ranch: 'empty' });
});
afterAll(() => backend.close());
beforeEach(async () => {
  backend.reset('empty');
  owner = await signIn(backend);
  for (const name of ['North', 'South']) {
    await owner.post('/common/pastures/add', { name, description: '' });
    await owner.post('/common/cattle-groups/add', { name, description: '' });
  }
  const own = { pastureId: 1, cattleGroupIds: [1] };
  animal = (await owner.post('/animals/add', newCalfBody('A1', own))).result.id;
});

const view = async () => (await owner.get(`/animals/view?id=${animal}`)).result;
const pulled = async () => (await owner.get('/activities?PerPage=200&PageNo=1')).result.activites;

// Late in the evening of the 9th in Denver, where the client's clock stands.
const at = '2026-03-10T04:30:00.000Z';
const day = '2026-03-09T00:00:00';
const weighed = { animals: [{ animalId: 1, date: at, weight: '512.5' }], activityPerformDate: at };

test.each([
  [
    'pasture-movement',
    {
      pastureId: 2,
      movementDate: at,
      animals: [1],
      activityContactId: 1,
      activityPurposeId: 2,
      previousPastures: [{ id: 1, animalId: 1 }],
    },
    { pastureId: 2, pasture: 'South' },
    {
      activityTypeId: 1,
      activityPastureMovement: {
        pasture: 'South',
        previousPasture: 'North',
        activityPurpose: 'Breeding',
        activityContact: 'Sam Miller',
        movementDate: at,
      },
    },
  ],
  [
    'group-movement',
    {
      groupId: 2,
      movementDate: at,
      animals: [1],
      activityContactId: null,
      activityPurposeId: null,
      previousGroups: [{ id: 1, animalId: 1 }],
    },
    { cattleGroups: [{ id: 2, name: 'South' }] },
    {
      activityTypeId: 21,
      activityGroupMovement: { group: 'South', previousGroupIds: [1], previousGroups: ['North'] },
    },
  ],
  [
    'weaning',
    { ...weighed, udderScoreId: 3 },
    { weaningDate: day, weaningWeight: 512.5, weight: 512.5 },
    { activityTypeId: 9, activityWeaning: { date: at, weight: '512.5', udderScoreId: 3 } },
  ],
  [
    'yearling',
    weighed,
    { yearlingDate: day, yearlingWeight: 512.5, weight: 512.5, weaningDate: '' },
    { activityTypeId: 13, activityYearling: { date: at } },
  ],
  [
    'weight-measurement',
    weighed,
    { weight: 512.5, yearlingDate: '' },
    { activityTypeId: 3, activityWeightMeasurement: { weight: '512.5' } },
  ],
  [
    'breeding',
    {
      breedingDate: day,
      animals: [1],
      breedingMethodId: 2,
      bull: [1],
      donorCow: null,
      endDate: null,
      technicianName: null,
      semenContainerId: 1,
      cost: 30,
      priceUnitId: 5,
      paymentDate: day,
      financeAgentId: 1,
    },
    { breedStatusId: 2, breedStatusName: 'Exposed', expectedCalvingDate: '' },
    {
      activityTypeId: 10,
      breedingResponse: {
        checkDate: day,
        breedingMethod: 'AI',
        bulls: [{ animalId: 1, visualId: 'A1' }],
        donorCow: null,
        semenContainer: 'Tank 1',
      },
    },
  ],
  [
    'pregnancy-check',
    {
      checkDate: at,
      animals: [1],
      pregnancyCheckMethodId: 2,
      resultId: 3,
      pregnancyDuration: '2026-10-01T04:30:00.000Z',
      sexIdentifiedId: null,
      bloodTestId: null,
      progesteroneLevel: '',
    },
    { breedStatusId: 3, expectedCalvingDate: '2026-09-30T00:00:00' },
    {
      activityTypeId: 11,
      activityPregnancyCheck: { result: 'Pregnant', pregnancyCheckMethod: 'Ultrasound' },
    },
  ],
  [
    'calving',
    {
      calvingDate: at,
      animal: 1,
      calveIDs: [1],
      breedingActivityId: null,
      udderScoreId: null,
      birthingEaseId: 1,
    },
    { breedStatusId: 1, expectedCalvingDate: '' },
    { activityTypeId: 12, activityCalving: { date: at, calves: [{ id: 1, visualId: 'A1' }] } },
  ],
  [
    'sale',
    {
      animals: [{ animalId: 1, saleDate: at, cost: 900, paymentDate: at, financeAgentId: 1 }],
      activityPerformanceDate: at,
      priceUnitId: 5,
    },
    { animalStatusId: 3, animalStatus: 'Sold', pastureId: 0, pasture: '', cattleGroups: [] },
    { activityTypeId: 4, soldTo: 'General Customer', activitySale: { salePrice: 900, cost: 900 } },
  ],
  [
    'dead-animal-record',
    { animals: [1], deathDate: at, causeOfDeathId: '2', deathDetail: '' },
    {
      animalStatusId: 2,
      deathCauseDate: day,
      deathCauseName: 'Bloat',
      deathCauses: [{ id: 2, name: 'Bloat' }],
      pastureId: 0,
    },
    { activityTypeId: 14, deathRecordResponse: { deathDate: at, causeOfDeath: 'Bloat' } },
  ],
  [
    'treatment',
    {
      treatmentDate: at,
      animals: [1],
      activityMedicationId: 1,
      activityDiagnosisId: 2,
      activityTreatmentRouteId: null,
      activityLocationId: null,
      activityContactId: null,
      treatmentName: 'Drench',
      dosage: '5 ml',
      cost: 12,
      priceUnitId: 5,
      paymentDate: at,
      financeAgentId: 1,
    },
    {},
    {
      activityTypeId: 2,
      activityTreatment: {
        treatmentDate: at,
        formDataKey: 'TreatmentActivityForm',
        dosage: '5 ml',
      },
    },
  ],
  [
    'castration',
    { date: at, animals: [1], activityContactId: 0, activityCastrationTypeId: 2 },
    { animalGenderId: 3, animalGender: 'Steer', castrationTypeId: 2, castrationDate: day },
    {
      activityTypeId: 8,
      activityCastration: {
        castrationDate: at,
        activityCastrationType: 'Banding',
        activityContact: '',
      },
    },
  ],
  [
    'promotion',
    { animals: [1], promotionType: 1, promotionDate: at },
    { animalTypeId: 1, animalGenderId: 0, breedStatusId: 0 },
    { activityTypeId: 16, promotionResponse: { promotionDate: at } },
  ],
  [
    'promotion',
    { animals: [1], promotionType: 2, promotionDate: at },
    { animalTypeId: 2, animalGenderId: 0, breedStatusId: 1 },
    { activityTypeId: 17, promotionResponse: { promotionDate: at } },
  ],
])('%s changes its animal and is pulled as it was sent', async (path, body, changed, record) => {
  const answer = await owner.post(`/activities/${path}`, activityBody('batch-1', body));
  expect(answer.errors).toEqual([]);
  const { batchId } = answer.result;
  expect(answer.result).toMatchObject({
    frontendBatchId: 'batch-1',
    activites: [{ id: 1, activityBatchId: batchId }],
  });
  expect(await view()).toMatchObject(changed);
  const common = { animalId: 1, animalVisualId: 'A1', activityCreatedOn: '2026-03-10T17:00:00' };
  expect(await pulled()).toMatchObject([{ ...common, ...record }]);
});

test('maintenance is recorded once for each pasture', async () => {
  const body = {
    pastures: [2, 1],
    activityContactId: 1,
    activityType: 'Location Maintenance',
    activityTypeId: 19,
    maintenanceStartDate: at,
    maintenanceEndDate: at,
    maintenanceTypeId: 1,
    paymentDate: at,
    activityPerformanceDate: at,
    priceUnitId: 5,
    cost: 45,
  };
  await owner.post('/activities/pasture-maintenance', activityBody('batch-1', body));
  expect(
    (await pulled()).map((record: { pastureMaintenance: object }) => record.pastureMaintenance),
  ).toMatchObject([
    { pastureId: 1, cost: 45 },
    { pastureId: 2, cost: 45, financeAgentId: 0 },
  ]);
});

const move = (pastureId: number, movementDate: string, activityCreatedOn = movementDate) =>
  owner.post(
    '/activities/pasture-movement',
    activityBody(movementDate, {
      activityCreatedOn,
      pastureId,
      movementDate,
      animals: [1],
      activityContactId: null,
      activityPurposeId: null,
      previousPastures: [],
    }),
  );

test('nobody is moved into a deleted pasture; an older record of its animals may name it', async () => {
  await owner.post('/common/pastures/remove', { id: 2, pastureId: 2 });
  const refused = { success: false, errors: ['"South" has been deleted.'] };
  expect(await move(2, '2026-03-12T10:00:00.000Z')).toMatchObject(refused);
  expect(await owner.post('/animals/bulkUpdate', [{ id: 1, pastureId: 2 }])).toMatchObject(refused);
  expect(await view()).toMatchObject({ pastureId: 1 });
  await move(1, '2026-03-13T10:00:00.000Z');
  expect((await move(2, '2026-03-12T10:00:00.000Z')).success).toBe(true);
  expect(await view()).toMatchObject({ pastureId: 1 });
  // A calf that was born there without a connection is not refused: it stands nowhere.
  const born = await owner.post(
    '/animals/add',
    newCalfBody('B1', { pastureId: 2, cattleGroupIds: [2] }),
  );
  expect(born.result).toMatchObject({ pastureId: 0, cattleGroups: [{ id: 2 }] });
});

test('the activity that took place last decides, whichever arrives last', async () => {
  const since = (await view()).modifiedOn;
  await move(2, '2026-03-12T10:00:00.000Z');
  await move(1, '2026-03-11T10:00:00.000Z');
  // The phone that moved it first still believes in its own pasture.
  await owner.post('/animals/bulkUpdate', [{ id: 1, pastureId: 1 }]);
  expect(await view()).toMatchObject({ pastureId: 2 });
  expect((await view()).modifiedOn > since).toBe(true);
});

test('within one day the entry that was made last decides, whatever hour it names', async () => {
  await move(2, '2026-03-12T20:00:00.000Z');
  await move(1, '2026-03-12T18:00:00.000Z', '2026-03-13T18:00:00.000Z');
  expect(await view()).toMatchObject({ pastureId: 1 });
  await move(2, '2026-03-12T21:00:00.000Z');
  expect(await view()).toMatchObject({ pastureId: 1 });
});

test('an entry from a phone whose clock is a day ahead counts as made when it arrives', async () => {
  await move(2, new Date(Date.now() + 24 * 3_600_000).toISOString());
  await move(1, new Date().toISOString());
  expect(await view()).toMatchObject({ pastureId: 1 });
});

test('a sold animal is in no pasture, group or task, whatever a request says', async () => {
  const sold = { animalId: 1, saleDate: at, cost: 900, paymentDate: at, financeAgentId: 1 };
  const sale = { animals: [sold], activityPerformanceDate: at, priceUnitId: 5 };
  await owner.post('/activities/sale', activityBody('sale', sale));
  await owner.post('/animals/bulkUpdate', [{ id: 1, pastureId: 2 }]);
  const form = animalFormBody({ id: 1, visualId: 'A1', pastureId: 2, cattleGroupIds: [2] });
  const edited = await owner.post('/animals/update', form);
  expect(edited.result).toMatchObject({ animalStatusId: 3, pastureId: 0, cattleGroups: [] });
  const task = await owner.post('/task/add-edit', {
    taskTitle: 'Fence',
    taskTypeId: 109,
    taskStatusId: 1,
    eventDurationId: 1601,
    remindMeDate: day,
    dueDate: day,
    notes: '',
    frontendBatchId: 'task',
    morphs: [{ id: 1, name: 'Cattle' }],
  });
  expect(task.result.taskMorphs).toMatchObject({ name: 'Fence', flatTaskMorphs: [] });
});

test('a form changes what it may, not what activities have decided since it was opened', async () => {
  await move(2, '2026-03-12T10:00:00.000Z');
  const answer = await owner.post(
    '/animals/update',
    animalFormBody({ id: 1, visualId: 'A9', pastureId: 1 }),
  );
  expect(answer.errors).toEqual([]);
  expect(answer.result).toMatchObject({ visualId: 'A9', pasture: 'South', cattleGroups: [] });
});

test('a cow that is bred on the day on which she was found open is exposed', async () => {
  const check = {
    resultId: 1,
    pregnancyCheckMethodId: 1,
    pregnancyDuration: '',
    sexIdentifiedId: null,
    bloodTestId: null,
    progesteroneLevel: '',
  };
  await owner.post(
    '/activities/pregnancy-check',
    activityBody('check', { ...check, checkDate: at, animals: [1] }),
  );
  await owner.post(
    '/activities/breeding',
    activityBody('breeding', {
      activityCreatedOn: '2026-03-10T18:00:00.000Z',
      breedingDate: day,
      animals: [1],
      breedingMethodId: 1,
      bull: null,
      donorCow: null,
      endDate: null,
      technicianName: null,
      semenContainerId: null,
      cost: 0,
      priceUnitId: 5,
      paymentDate: null,
    }),
  );
  expect(await view()).toMatchObject({ breedStatusName: 'Exposed' });
});

test('what the back end has asked of an animal ends once it is done; plans of people go on', async () => {
  backend.reset('demo');
  owner = await signIn(backend);
  const list = 'SortBy=ModifiedOn&SortDirection=0&IncludeDeleted=true&PerPage=200&PageNo=1';
  const toWeigh = async () => {
    const answer = await owner.get(`/task/get-all?${list}&ModifiedOn=1970-01-01T00:00:00Z`);
    const tasks: ReturnType<typeof toTaskResponse>[] = answer.result.tasks;
    return tasks
      .filter(({ taskTypeDesc }) => taskTypeDesc === '3')
      .flatMap(({ name, flatTaskMorphs }) => flatTaskMorphs.map((link) => ({ name, ...link })))
      .filter(({ entityName, morphStatusId }) => entityName === 'Cattle' && morphStatusId === 1);
  };
  const before = await toWeigh();
  const alert = before.find(({ name }) => name === 'WeightMeasurementReminder');
  const plan = before.find(({ name }) => name === 'Weigh the calves');
  const animals = [alert, plan].map((link) => ({
    animalId: link?.entityId,
    date: at,
    weight: '300',
  }));
  await owner.post(
    '/activities/weight-measurement',
    activityBody('batch-1', { ...weighed, animals }),
  );
  expect(await toWeigh()).toEqual(before.filter((link) => link !== alert));
});

describe('activities with a form', () => {
  const perform = (formDataKey: string, ActivityTypeId: number, data: object[]) =>
    owner.post('/activities/perform', {
      formDataKey,
      data: [
        ...data,
        { dataKey: 'ActivityIdentifier', dataValues: [1] },
        { dataKey: 'ActivityFEBatchId', dataValue: 'batch-1' },
        { dataKey: 'ActivityCreatedOn', dataValue: at },
        { dataKey: 'ActivityTypeId', dataValue: ActivityTypeId },
        { dataKey: 'ActivityDate', dataValue: '2026-03-09T22:30:00' },
      ],
    });

  test('what was chosen comes back with its names, the date in UTC', async () => {
    const answer = await perform('RecordHeatActivityForm', 22, [
      { dataKey: 'ActivityDate', dataValue: '2026-03-09T18:00:00.000Z' },
      { dataKey: 'ActivityEstrusDetectionId', dataValue: 2 },
      { dataKey: 'ActivityEstrusDetectionName', dataValue: 'Tail Paint' },
      { dataKey: 'ActivityBehaviorsIndicatingHeat', dataValues: [1, 4] },
      { dataKey: 'ActivityBehaviorsIndicatingHeatName', dataValues: ['Standing', 'Restless'] },
      { dataKey: 'Notes', dataValue: 'At the gate' },
    ]);
    expect(answer.errors).toEqual([]);
    expect(await pulled()).toMatchObject([
      {
        activityTypeId: 22,
        activityDate: at,
        notes: 'At the gate',
        recordHeatResponse: {
          activityDate: at,
          formDataKey: 'RecordHeatActivityForm',
          activityEstrusDetectionId: 2,
          activityEstrusDetectionName: 'Tail Paint',
          activityBehaviorsIndicatingHeat: [
            { id: 1, name: 'Standing' },
            { id: 4, name: 'Restless' },
          ],
        },
      },
    ]);
  });

  test('a replacement heifer changes type; a semen collection answers its container', async () => {
    await perform('PromoteToReplacementHeiferActivityForm', 32, []);
    expect(await view()).toMatchObject({ animalTypeId: 4, animalGenderId: 0, breedStatusId: 1 });
    backend.reset('empty');
    owner = await signIn(backend);
    await owner.post('/animals/add', newCalfBody('B1'));
    const { result } = await perform('SemenCollectionActivityForm', 24, [
      { dataKey: 'SemenContainerId', dataValue: 1 },
    ]);
    expect(result.activites).toMatchObject([{ semenCollection: { semenContainerId: 1 } }]);
  });

  test.each([
    ['a field that the form does not have', { dataKey: 'Colour', dataValue: 1 }, /^Colour: /],
    [
      'a choice that is not in its list',
      { dataKey: 'SemenContainerId', dataValue: 99 },
      /^SemenContainerId: There is no SemenContainer 99/,
    ],
    [
      'a value added on the phone that was not sent yet',
      { dataKey: 'SemenContainerId', dataValue: 'k3j9' },
      /^SemenContainerId: /,
    ],
  ])('%s is refused', async (_, entry, problem) => {
    const answer = await perform('SemenCollectionActivityForm', 24, [entry]);
    expect(answer.errors).toEqual([expect.stringMatching(problem)]);
    expect(backend.requests().at(-1)?.problems).toEqual(answer.errors);
  });

  test('no more milk is used than was given, and a score stands on its scale', async () => {
    const entries = (values: object) =>
      Object.entries(values).map(([dataKey, dataValue]) => ({ dataKey, dataValue }));
    const milk = (MilkYield: number, MilkConsumed: number) =>
      perform('MilkingSessionActivityForm', 25, entries({ MilkYield, MilkConsumed }));
    const score = (ScaleTypeId: number, BodyConditionScoreId: number) =>
      perform('BodyConditionScoreActivityForm', 29, entries({ ScaleTypeId, BodyConditionScoreId }));
    const answers = [await milk(20, 25), await milk(20, 20), await score(1, 9), await score(2, 9)];
    expect(answers.map(({ errors }) => errors)).toEqual([
      ['MilkConsumed: must be 20 or less'],
      [],
      ['BodyConditionScoreId: must be 5 or less'],
      [],
    ]);
  });
});
