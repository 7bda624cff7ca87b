import {
  type ApiClient,
  createActivityBody,
  createAnimalRequestBody,
  createNewCalfBody,
  createSignedInClient,
} from '../apiClientForTests';
import type { toTaskResponse } from '../ranch/tasksAndReminders';
import { type Backend, startBackend } from '../server';

let backend: Backend;
let owner: ApiClient;
let animalId: number;
beforeAll(async () => {
  backend = await startBackend({ ranch: 'empty' });
});
afterAll(() => backend.close());
beforeEach(async () => {
  backend.reset('empty');
  owner = await createSignedInClient(backend);
  for (const name of ['North', 'South']) {
    await owner.post('/common/pastures/add', { name, description: '' });
    await owner.post('/common/cattle-groups/add', { name, description: '' });
  }
  const calf = createNewCalfBody('A1', { pastureId: 1, cattleGroupIds: [1], breedStatusId: 0 });
  animalId = (await owner.post('/animals/add', calf)).result.id;
});

const getAnimal = async () => (await owner.get(`/animals/view?id=${animalId}`)).result;
const getActivities = async () =>
  (await owner.get('/activities?PerPage=200&PageNo=1')).result.activites;

// The activity was done on 10 March in UTC, but on the evening of 9 March in Denver, the time zone
// of the test client.
const time = '2026-03-10T04:30:00.000Z';
const day = '2026-03-09T00:00:00';
const weighing = {
  animals: [{ animalId: 1, date: time, weight: '512.5' }],
  activityPerformDate: time,
};

test.each([
  [
    'pasture-movement',
    {
      pastureId: 2,
      movementDate: time,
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
        movementDate: time,
      },
    },
  ],
  [
    'group-movement',
    {
      groupId: 2,
      movementDate: time,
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
    { ...weighing, udderScoreId: 3 },
    { weaningDate: day, weaningWeight: 512.5, weight: 512.5 },
    { activityTypeId: 9, activityWeaning: { date: time, weight: '512.5', udderScoreId: 3 } },
  ],
  [
    'yearling',
    weighing,
    { yearlingDate: day, yearlingWeight: 512.5, weight: 512.5, weaningDate: '' },
    { activityTypeId: 13, activityYearling: { date: time } },
  ],
  [
    'weight-measurement',
    weighing,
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
      checkDate: time,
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
      calvingDate: time,
      animal: 1,
      calveIDs: [1],
      breedingActivityId: null,
      udderScoreId: null,
      birthingEaseId: 1,
    },
    { breedStatusId: 1, expectedCalvingDate: '' },
    { activityTypeId: 12, activityCalving: { date: time, calves: [{ id: 1, visualId: 'A1' }] } },
  ],
  [
    'sale',
    {
      animals: [{ animalId: 1, saleDate: time, cost: 900, paymentDate: time, financeAgentId: 1 }],
      activityPerformanceDate: time,
      priceUnitId: 5,
    },
    { animalStatusId: 3, animalStatus: 'Sold', pastureId: 0, pasture: '', cattleGroups: [] },
    { activityTypeId: 4, soldTo: 'General Customer', activitySale: { salePrice: 900, cost: 900 } },
  ],
  [
    'dead-animal-record',
    { animals: [1], deathDate: time, causeOfDeathId: '2', deathDetail: '' },
    {
      animalStatusId: 2,
      deathCauseDate: day,
      deathCauseName: 'Bloat',
      deathCauses: [{ id: 2, name: 'Bloat' }],
      pastureId: 0,
    },
    { activityTypeId: 14, deathRecordResponse: { deathDate: time, causeOfDeath: 'Bloat' } },
  ],
  [
    'treatment',
    {
      treatmentDate: time,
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
      paymentDate: time,
      financeAgentId: 1,
    },
    {},
    {
      activityTypeId: 2,
      activityTreatment: {
        treatmentDate: time,
        formDataKey: 'TreatmentActivityForm',
        dosage: '5 ml',
      },
    },
  ],
  [
    'castration',
    { date: time, animals: [1], activityContactId: 0, activityCastrationTypeId: 2 },
    { animalGenderId: 3, animalGender: 'Steer', castrationTypeId: 2, castrationDate: day },
    {
      activityTypeId: 8,
      activityCastration: {
        castrationDate: time,
        activityCastrationType: 'Banding',
        activityContact: '',
      },
    },
  ],
  [
    'promotion',
    { animals: [1], promotionType: 1, promotionDate: time },
    { animalTypeId: 1, animalGenderId: 0, breedStatusId: 0 },
    { activityTypeId: 16, promotionResponse: { promotionDate: time } },
  ],
  [
    'promotion',
    { animals: [1], promotionType: 2, promotionDate: time },
    { animalTypeId: 2, animalGenderId: 0, breedStatusId: 1 },
    { activityTypeId: 17, promotionResponse: { promotionDate: time } },
  ],
])('%s changes the animal, and the activity can be pulled', async (path, body, changes, record) => {
  const response = await owner.post(`/activities/${path}`, createActivityBody('batch-1', body));
  expect(response.errors).toEqual([]);
  const { batchId } = response.result;
  expect(response.result).toMatchObject({
    frontendBatchId: 'batch-1',
    activites: [{ id: 1, activityBatchId: batchId }],
  });
  expect(await getAnimal()).toMatchObject(changes);
  const common = { animalId: 1, animalVisualId: 'A1', activityCreatedOn: '2026-03-10T17:00:00' };
  expect(await getActivities()).toMatchObject([{ ...common, ...record }]);
});

test('a pasture maintenance adds one activity for each pasture', async () => {
  const body = {
    pastures: [2, 1],
    activityContactId: 1,
    activityType: 'Location Maintenance',
    activityTypeId: 19,
    maintenanceStartDate: time,
    maintenanceEndDate: time,
    maintenanceTypeId: 1,
    paymentDate: time,
    activityPerformanceDate: time,
    priceUnitId: 5,
    cost: 45,
  };
  await owner.post('/activities/pasture-maintenance', createActivityBody('batch-1', body));
  expect(
    (await getActivities()).map(
      (record: { pastureMaintenance: object }) => record.pastureMaintenance,
    ),
  ).toMatchObject([
    { pastureId: 1, cost: 45 },
    { pastureId: 2, cost: 45, financeAgentId: 0 },
  ]);
});

const move = (pastureId: number, movementDate: string, activityCreatedOn = movementDate) =>
  owner.post(
    '/activities/pasture-movement',
    createActivityBody(movementDate, {
      activityCreatedOn,
      pastureId,
      movementDate,
      animals: [1],
      activityContactId: null,
      activityPurposeId: null,
      previousPastures: [],
    }),
  );

test('animals cannot be moved to a deleted pasture, except by an activity that a later one overrides', async () => {
  await owner.post('/common/pastures/remove', { id: 2, pastureId: 2 });
  const rejected = { success: false, errors: ['"South" has been deleted.'] };
  expect(await move(2, '2026-03-12T10:00:00.000Z')).toMatchObject(rejected);
  expect(await owner.post('/animals/bulkUpdate', [{ id: 1, pastureId: 2 }])).toMatchObject(
    rejected,
  );
  expect(await getAnimal()).toMatchObject({ pastureId: 1 });
  await move(1, '2026-03-13T10:00:00.000Z');
  expect((await move(2, '2026-03-12T10:00:00.000Z')).success).toBe(true);
  expect(await getAnimal()).toMatchObject({ pastureId: 1 });
  // The server accepts a new calf from a phone although its pasture is deleted, and stores the calf
  // without a pasture.
  const calf = await owner.post(
    '/animals/add',
    createNewCalfBody('B1', { pastureId: 2, cattleGroupIds: [2] }),
  );
  expect(calf.result).toMatchObject({ pastureId: 0, cattleGroups: [{ id: 2 }] });
});

test('a movement to a deleted pasture is accepted if the animal is deleted, too', async () => {
  await owner.post('/common/pastures/remove', { id: 2, pastureId: 2 });
  await owner.post('/animals/remove', 1);
  expect((await move(2, '2026-03-12T10:00:00.000Z')).success).toBe(true);
});

test('the activity with the later date sets the pasture, even if the other one arrives later', async () => {
  const since = (await getAnimal()).modifiedOn;
  await move(2, '2026-03-12T10:00:00.000Z');
  await move(1, '2026-03-11T10:00:00.000Z');
  // The phone that recorded the earlier movement also sends the animal's old pasture, which the
  // server must ignore.
  await owner.post('/animals/bulkUpdate', [{ id: 1, pastureId: 1 }]);
  expect(await getAnimal()).toMatchObject({ pastureId: 2 });
  expect((await getAnimal()).modifiedOn > since).toBe(true);
});

test('of two activities on one day the one that was entered last counts, regardless of their hours', async () => {
  await move(2, '2026-03-12T20:00:00.000Z');
  await move(1, '2026-03-12T18:00:00.000Z', '2026-03-13T18:00:00.000Z');
  expect(await getAnimal()).toMatchObject({ pastureId: 1 });
  await move(2, '2026-03-12T21:00:00.000Z');
  expect(await getAnimal()).toMatchObject({ pastureId: 1 });
});

test('a phone clock that is a day fast orders only the entries of that phone', async () => {
  const inHours = (hours: number) => new Date(Date.now() + hours * 3_600_000).toISOString();
  await move(2, inHours(25));
  await move(1, inHours(24));
  expect(await getAnimal()).toMatchObject({ pastureId: 2 });
  owner = await createSignedInClient(backend);
  await move(1, inHours(0));
  expect(await getAnimal()).toMatchObject({ pastureId: 1 });
});

test('a sold animal cannot be added to a pasture, group or task', async () => {
  const animalSale = {
    animalId: 1,
    saleDate: time,
    cost: 900,
    paymentDate: time,
    financeAgentId: 1,
  };
  const sale = { animals: [animalSale], activityPerformanceDate: time, priceUnitId: 5 };
  await owner.post('/activities/sale', createActivityBody('sale', sale));
  await owner.post('/animals/bulkUpdate', [{ id: 1, pastureId: 2 }]);
  const form = createAnimalRequestBody({
    id: 1,
    visualId: 'A1',
    pastureId: 2,
    cattleGroupIds: [2],
  });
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

test('the animal form does not overwrite a pasture that was set by an activity', async () => {
  await move(2, '2026-03-12T10:00:00.000Z');
  const response = await owner.post(
    '/animals/update',
    createAnimalRequestBody({ id: 1, visualId: 'A9', pastureId: 1 }),
  );
  expect(response.errors).toEqual([]);
  expect(response.result).toMatchObject({ visualId: 'A9', pasture: 'South', cattleGroups: [] });
});

test('a breeding on the day of a pregnancy check with the result "open" sets the status "exposed"', async () => {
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
    createActivityBody('check', { ...check, checkDate: time, animals: [1] }),
  );
  await owner.post(
    '/activities/breeding',
    createActivityBody('breeding', {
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
  expect(await getAnimal()).toMatchObject({ breedStatusName: 'Exposed' });
});

test('an activity completes the tasks that the server created, but not those of users', async () => {
  backend.reset('demo');
  owner = await createSignedInClient(backend);
  const list = 'SortBy=ModifiedOn&SortDirection=0&IncludeDeleted=true&PerPage=200&PageNo=1';
  const getPendingWeighings = async () => {
    const response = await owner.get(`/task/get-all?${list}&ModifiedOn=1970-01-01T00:00:00Z`);
    const tasks: ReturnType<typeof toTaskResponse>[] = response.result.tasks;
    return tasks
      .filter(({ taskTypeDesc }) => taskTypeDesc === '3')
      .flatMap(({ name, flatTaskMorphs }) => flatTaskMorphs.map((link) => ({ name, ...link })))
      .filter(({ entityName, morphStatusId }) => entityName === 'Cattle' && morphStatusId === 1);
  };
  const before = await getPendingWeighings();
  const serverTask = before.find(({ name }) => name === 'WeightMeasurementReminder');
  const userTask = before.find(({ name }) => name === 'Weigh the calves');
  const now = new Date().toISOString();
  const animals = [serverTask, userTask].map((link) => ({
    animalId: link?.entityId,
    date: now,
    weight: '300',
  }));
  await owner.post(
    '/activities/weight-measurement',
    createActivityBody('batch-1', { activityCreatedOn: now, activityPerformDate: now, animals }),
  );
  expect(await getPendingWeighings()).toEqual(before.filter((link) => link !== serverTask));
});

describe('activities with a form', () => {
  const recordForm = (formDataKey: string, ActivityTypeId: number, data: object[]) =>
    owner.post('/activities/perform', {
      formDataKey,
      data: [
        ...data,
        { dataKey: 'ActivityIdentifier', dataValues: [1] },
        { dataKey: 'ActivityFEBatchId', dataValue: 'batch-1' },
        { dataKey: 'ActivityCreatedOn', dataValue: time },
        { dataKey: 'ActivityTypeId', dataValue: ActivityTypeId },
        { dataKey: 'ActivityDate', dataValue: '2026-03-09T22:30:00' },
      ],
    });

  test('the pulled activity contains the names of the chosen options, and its date in UTC', async () => {
    const response = await recordForm('RecordHeatActivityForm', 22, [
      { dataKey: 'ActivityDate', dataValue: '2026-03-09T18:00:00.000Z' },
      { dataKey: 'ActivityEstrusDetectionId', dataValue: 2 },
      { dataKey: 'ActivityEstrusDetectionName', dataValue: 'Tail Paint' },
      { dataKey: 'ActivityBehaviorsIndicatingHeat', dataValues: [1, 4] },
      { dataKey: 'ActivityBehaviorsIndicatingHeatName', dataValues: ['Standing', 'Restless'] },
      { dataKey: 'Notes', dataValue: 'At the gate' },
    ]);
    expect(response.errors).toEqual([]);
    expect(await getActivities()).toMatchObject([
      {
        activityTypeId: 22,
        activityDate: time,
        notes: 'At the gate',
        recordHeatResponse: {
          activityDate: time,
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

  test('a promotion changes the animal type; the response to a semen collection has its container', async () => {
    await recordForm('PromoteToReplacementHeiferActivityForm', 32, []);
    expect(await getAnimal()).toMatchObject({
      animalTypeId: 4,
      animalGenderId: 0,
      breedStatusId: 1,
    });
    backend.reset('empty');
    owner = await createSignedInClient(backend);
    await owner.post('/animals/add', createNewCalfBody('B1'));
    const { result } = await recordForm('SemenCollectionActivityForm', 24, [
      { dataKey: 'SemenContainerId', dataValue: 1 },
    ]);
    expect(result.activites).toMatchObject([{ semenCollection: { semenContainerId: 1 } }]);
  });

  test.each([
    ['a field that the form does not have', { dataKey: 'Colour', dataValue: 1 }, /^Colour: /],
    [
      'an option that is not in its list',
      { dataKey: 'SemenContainerId', dataValue: 99 },
      /^SemenContainerId: There is no SemenContainer 99/,
    ],
    [
      'the local id of a list value that the phone has not sent',
      { dataKey: 'SemenContainerId', dataValue: 'k3j9' },
      /^SemenContainerId: /,
    ],
  ])('%s is rejected', async (_, entry, problem) => {
    const response = await recordForm('SemenCollectionActivityForm', 24, [entry]);
    expect(response.errors).toEqual([expect.stringMatching(problem)]);
    expect(backend.requests().at(-1)?.problems).toEqual(response.errors);
  });

  test('rejects more consumed milk than the milk yield, and a score above the chosen scale', async () => {
    const entries = (values: object) =>
      Object.entries(values).map(([dataKey, dataValue]) => ({ dataKey, dataValue }));
    const milk = (MilkYield: number, MilkConsumed: number) =>
      recordForm('MilkingSessionActivityForm', 25, entries({ MilkYield, MilkConsumed }));
    const score = (ScaleTypeId: number, BodyConditionScoreId: number) =>
      recordForm(
        'BodyConditionScoreActivityForm',
        29,
        entries({ ScaleTypeId, BodyConditionScoreId }),
      );
    const responses = [
      await milk(20, 25),
      await milk(20, 20),
      await score(1, 9),
      await score(2, 9),
    ];
    expect(responses.map(({ errors }) => errors)).toEqual([
      ['MilkConsumed: must be 20 or less'],
      [],
      ['BodyConditionScoreId: must be 5 or less'],
      [],
    ]);
  });
});
