import { getTableName } from 'drizzle-orm';
import type { ActivityKind } from '@/constants/activityKinds';
import type { FormEntry } from '@/database/tables/jsonColumnContents';
import type { Animal } from '@/store/recordTypes';
import { type Backend, startBackend } from '../../../backend/server';
import {
  type Phone,
  startSyncedPhone,
  sync,
  waitForBackgroundWork,
} from '../../../tests/helpers/phone';
import { setTimeZone } from '../../../tests/helpers/timeZones';

const DONE = '2026-07-01T16:30:00.000Z';
const SAVED = '2026-07-01T16:35:00.000Z';
/**
 * `DONE_HERE` is the time `DONE` in the time zone of the simulated phone. `DAY_HERE` is midnight
 * and `DAY` is noon of the same day.
 */
const DONE_HERE = '2026-07-01T10:30:00';
const DAY_HERE = '2026-07-01T00:00:00';
const DAY = Date.parse('2026-07-01T18:00:00.000Z');

let backend: Backend;
/**
 * Two simulated phones: `phone` records activities and sends them to the server, and `other` only
 * pulls them.
 */
let phone: Phone;
let other: Phone;

beforeAll(async () => {
  setTimeZone('America/Denver');
  backend = await startBackend({ ranch: 'demo' });
  phone = await startSyncedPhone(backend);
  other = await startSyncedPhone(backend);
});
afterAll(async () => {
  await backend.close();
  setTimeZone();
});

const common = {
  userId: 1,
  activityType: 'Kind',
  activityDate: DONE,
  activityCreatedOn: SAVED,
  notes: 'cool morning',
};
const commonBody = {
  notes: 'cool morning',
  activityCreatedOn: SAVED,
  validate: false,
  frontendBatchId: expect.any(String),
};

const done = <Own = object>(animals: Animal[], own?: (at: number) => Own) => ({
  ...common,
  animals: animals.map((animal, at) => ({
    id: animal.sv_id,
    animalLocalId: animal.id,
    visualId: animal.visualId,
    ...(own?.(at) as Own),
  })),
});

const weighed = (at: number) => ({ date: DONE, weight: String(520 + at) });
const weighedBody = (ids: number[]) => ({
  animals: ids.map((animalId, at) => ({ animalId, ...weighed(at) })),
  activityPerformDate: DONE,
});

const moved = {
  movementDate: DONE,
  purposeId: '2',
  purposeName: 'Breeding',
  contactId: 1,
  contactName: 'Sam Miller',
};
const movedBody = (animals: number[]) => ({
  animals,
  movementDate: DONE,
  activityPurposeId: 2,
  activityContactId: 1,
});
const from = (previousName: string) => (at: number) => (at ? { previousId: 3, previousName } : {});

const answer = (dataKey: string, dataValue: unknown) => ({ dataKey, dataValue });
const choices = (dataKey: string, ...dataValues: unknown[]) => ({ dataKey, dataValues });

const date = answer('ActivityDate', DONE);
const dateHere = answer('ActivityDate', DONE_HERE);
const notes = answer('Notes', 'cool morning');
const saved = answer('ActivityCreatedOn', SAVED);
const type = (id: number) => answer('ActivityTypeId', id);

/**
 * A test case for an activity that consists of a form: the form's values, and the values that the
 * request contains in addition.
 */
const form = (
  formDataKey: string,
  filled: { own: FormEntry[]; unanswered?: FormEntry[] },
  [dateSent, ...added]: FormEntry[],
) => ({
  save: (animals: Animal[]) => ({
    ...done(animals),
    movementDate: DONE,
    formDataKey,
    activityFormData: [date, ...filled.own, ...(filled.unanswered ?? []), notes],
  }),
  path: '/activities/perform',
  form: (ids: number[]) => ({
    formDataKey,
    data: [
      dateSent,
      ...filled.own,
      notes,
      choices('ActivityIdentifier', ...ids),
      answer('ActivityFEBatchId', expect.any(String)),
      ...added,
    ],
  }),
  answers: filled.own,
});

const semen = form('SemenCollectionActivityForm', { own: [answer('SemenContainerId', 1)] }, [
  date,
  saved,
  date,
  type(24),
  date,
]);

interface Case<Kind extends ActivityKind> {
  save(animals: Animal[]): Parameters<Phone['syncedActivityKindsByName'][Kind]['add']>[0];
  path: string;
  /**
   * Returns the request fields that only this kind of activity has, in addition to `commonBody`.
   */
  body?(ids: number[]): object;
  /**
   * Only for activities that consist of a form: `form` returns the whole request, and `answers` are
   * the form's values after the second phone has pulled the activity.
   */
  form?(ids: number[]): object;
  answers?: FormEntry[];
  /** The expected values of the animal's columns that the activity changes. */
  animal?: Partial<Animal>;
  /**
   * Expected column values of the pulled activity on the second phone, if they differ from the
   * values on the first phone.
   */
  onOtherPhone?: object;
  /** The number of animals of the activity; 3 by default. */
  count?: number;
}

const unpaid = { priceUnitId: null, financeAgentLocalId: null };

const cases: { [Kind in ActivityKind]: Case<Kind> } = {
  weaning: {
    save: (animals) => ({ ...done(animals, weighed), udderScoreId: 4 }),
    path: '/activities/weaning',
    body: (ids) => ({ ...weighedBody(ids), udderScoreId: 4 }),
    animal: { weaningDate: DAY, weight: 520, weaningWeight: 520 },
  },
  yearling: {
    save: (animals) => done(animals, weighed),
    path: '/activities/yearling',
    body: weighedBody,
    animal: { yearlingDate: DAY, weight: 520, yearlingWeight: 520 },
  },
  weightMeasurement: {
    save: (animals) => done(animals, weighed),
    path: '/activities/weight-measurement',
    body: weighedBody,
    animal: { weight: 520 },
  },
  pastureMovement: {
    save: (animals) => ({
      ...done(animals, from('Home Paddock')),
      ...moved,
      pastureId: 2,
      pastureName: 'Calf Pasture',
    }),
    path: '/activities/pasture-movement',
    body: (ids) => ({
      ...movedBody(ids),
      pastureId: 2,
      previousPastures: ids.map((animalId, at) => ({ id: at ? 3 : null, animalId })),
    }),
    animal: { pastureId: 2, pasture: 'Calf Pasture' },
  },
  groupMovement: {
    save: (animals) => ({
      ...done(animals, from('Heifers')),
      ...moved,
      groupId: 2,
      groupName: 'Dry Cows',
    }),
    path: '/activities/group-movement',
    body: (ids) => ({
      ...movedBody(ids),
      groupId: 2,
      previousGroups: ids.map((animalId, at) => ({ id: at ? 3 : null, animalId })),
    }),
    animal: {
      cattleGroupId: 2,
      multiGroupIds: [2],
      multiGroupNames: ['Dry Cows'],
      cattleGroups: '[{"id":2,"name":"Dry Cows"}]',
    },
  },
  breeding: {
    save: (animals) => ({
      ...done(animals),
      breedingDate: DONE,
      breedingMethodId: 2,
      breedingMethod: 'AI',
      bull: [1],
      bullVisualId: [animals[0]?.visualId ?? ''],
      semenContainerId: '1',
      semenContainer: 'Tank 1',
      cost: 12.5,
      paymentDate: DONE,
      priceUnitId: 5,
      financeAgentId: 1,
      financeAgentLocalId: '',
    }),
    path: '/activities/breeding',
    body: (animals) => ({
      breedingDate: DAY_HERE,
      animals,
      breedingMethodId: 2,
      bull: [1],
      donorCow: null,
      endDate: null,
      technicianName: null,
      semenContainerId: 1,
      cost: 12.5,
      priceUnitId: 5,
      paymentDate: DAY_HERE,
      financeAgentId: 1,
    }),
    animal: { breedStatusId: 2, breedStatusName: 'Exposed', expectedCalvingDate: null },
    onOtherPhone: unpaid,
  },
  pregnancyCheck: {
    save: (animals) => ({
      ...done(animals),
      checkDate: DONE,
      pregnancyCheckMethodId: 2,
      pregnancyCheckMethod: 'Ultrasound',
      resultId: 3,
      result: 'Pregnant',
      pregnancyDuration: '2026-12-24T12:00:00.000Z',
    }),
    path: '/activities/pregnancy-check',
    body: (animals) => ({
      checkDate: DONE,
      animals,
      pregnancyCheckMethodId: 2,
      resultId: 3,
      pregnancyDuration: '2026-12-24T12:00:00.000Z',
      sexIdentifiedId: null,
      bloodTestId: null,
      progesteroneLevel: '',
    }),
    animal: {
      breedStatusId: 3,
      breedStatusName: 'Pregnant',
      expectedCalvingDate: Date.parse('2026-12-24T19:00:00.000Z'),
    },
  },
  calving: {
    count: 1,
    save: (animals) => ({ ...done(animals), calvingDate: DONE, calves: [], birthingEaseId: 2 }),
    path: '/activities/calving',
    body: ([animal]) => ({
      calvingDate: DONE,
      animal,
      calveIDs: [],
      breedingActivityId: null,
      udderScoreId: null,
      birthingEaseId: 2,
    }),
    animal: { breedStatusId: 1, breedStatusName: 'Open', expectedCalvingDate: null },
    onOtherPhone: { calves: '' },
  },
  sale: {
    save: (animals) => ({
      ...done(animals, (at) => ({ date: DONE, salePrice: `${120 + at}.5` })),
      soldTo: 'General Customer',
      priceUnitId: 5,
      financeAgentId: 1,
      financeAgentLocalId: '',
    }),
    path: '/activities/sale',
    body: (ids) => ({
      animals: ids.map((animalId, at) => ({
        animalId,
        saleDate: DONE,
        cost: 120.5 + at,
        paymentDate: DONE,
        financeAgentId: 1,
      })),
      activityPerformanceDate: DONE,
      priceUnitId: 5,
    }),
    animal: { animalStatusId: 3, animalStatus: 'Sold', pastureId: 0, multiGroupIds: [] },
    onOtherPhone: unpaid,
  },
  deadAnimal: {
    save: (animals) => ({
      ...done(animals),
      movementDate: DONE,
      causeOfDeathId: '2',
      causeOfDeath: 'Bloat',
    }),
    path: '/activities/dead-animal-record',
    body: (animals) => ({ animals, deathDate: DONE, causeOfDeathId: '2', deathDetail: '' }),
    animal: {
      animalStatusId: 2,
      animalStatus: 'Dead',
      pastureId: 0,
      cattleGroups: '',
      deathCauseId: 2,
      deathCauseIds: [2],
      deathCauses: '[{"id":2,"name":"Bloat"}]',
      deathCauseDate: DAY,
    },
  },
  castration: {
    save: (animals) => ({
      ...done(animals),
      movementDate: DONE,
      activityCastrationTypeId: 2,
      activityCastrationType: 'Banding',
      contactId: '',
      contactName: '',
    }),
    path: '/activities/castration',
    body: (animals) => ({
      animals,
      date: DONE,
      activityContactId: 0,
      activityCastrationTypeId: 2,
    }),
    animal: { animalGenderId: 3, animalGender: 'Steer', castrationTypeId: 2, castrationDate: DAY },
  },
  promoteToBull: {
    save: (animals) => ({ ...done(animals), movementDate: DONE }),
    path: '/activities/promotion',
    body: (animals) => ({ animals, promotionType: 1, promotionDate: DONE }),
    animal: { animalTypeId: 1, animalType: 'Bull', animalGenderId: 0, breedStatusId: 0 },
  },
  promoteToCow: {
    save: (animals) => ({ ...done(animals), movementDate: DONE }),
    path: '/activities/promotion',
    body: (animals) => ({ animals, promotionType: 2, promotionDate: DONE }),
    animal: { animalTypeId: 2, animalType: 'Cow', animalGenderId: 0, breedStatusName: 'Open' },
  },
  pastureMaintenance: {
    save: () => ({
      ...common,
      pastures: [1, 2, 3],
      maintenanceTypeId: 1,
      maintenanceStartDate: DONE,
      maintenanceEndDate: DONE,
      paymentDate: DONE,
      maintenanceCost: 100,
      priceUnitId: 5,
      financeAgentId: 0,
      financeAgentLocalId: '',
      activityContactId: 1,
    }),
    path: '/activities/pasture-maintenance',
    body: () => ({
      pastures: [1, 2, 3],
      activityContactId: 1,
      activityType: 'Kind',
      activityTypeId: 19,
      maintenanceStartDate: DONE,
      maintenanceEndDate: DONE,
      maintenanceTypeId: 1,
      paymentDate: DONE,
      activityPerformanceDate: DONE,
      priceUnitId: 5,
      cost: 100,
      financeAgentId: 0,
    }),
    onOtherPhone: unpaid,
  },
  breedingSoundnessExam: form(
    'BreedingSoundnessExam',
    { own: [answer('ResultId', 2), answer('FindingId', 1)] },
    [date, date, saved, date, type(23)],
  ),
  recordHeat: form(
    'RecordHeatActivityForm',
    {
      own: [
        choices('ActivityBehaviorsIndicatingHeat', 1, 3),
        choices('ActivityBehaviorsIndicatingHeatName', 'Standing to be mounted', 'Clear discharge'),
      ],
      unanswered: [answer('ActivityEstrusDetectionId', null)],
    },
    [date, saved, type(22), date],
  ),
  semenCollection: {
    ...semen,
    save: (animals) => ({ ...semen.save(animals), containerId: '1', container: 'Tank 1' }),
  },
  milkingSession: form(
    'MilkingSessionActivityForm',
    { own: [answer('MilkYield', 12.5)], unanswered: [answer('MilkConsumed', null)] },
    [dateHere, saved, dateHere, type(25)],
  ),
  vaccination: form('VaccinationActivityForm', { own: [answer('VaccineId', 3)] }, [
    dateHere,
    saved,
    dateHere,
    type(28),
  ]),
  bodyConditionScore: form(
    'BodyConditionScoreActivityForm',
    { own: [answer('BodyConditionScoreId', 3)] },
    [dateHere, saved, dateHere, type(29)],
  ),
  milkEvaluation: form('MilkEvaluationActivityForm', { own: [answer('MilkFatPercentage', 3.9)] }, [
    dateHere,
    saved,
    dateHere,
    type(30),
  ]),
  observation: form('ObservationActivityForm', { own: [answer('ObservationTypeId', 1)] }, [
    dateHere,
    saved,
    dateHere,
    type(31),
  ]),
  feeding: form(
    'FeedingActivityForm',
    { own: [answer('QuantityFeed', 25), answer('Cost', null)] },
    [dateHere, saved, date, type(26)],
  ),
  withdrawal: form('WithdrawalActivityForm', { own: [answer('WithdrawalPeriod', 5)] }, [
    date,
    saved,
    type(27),
  ]),
  treatment: form(
    'TreatmentActivityForm',
    { own: [answer('ActivityDiagnosisId', 2), answer('Dosage', null)] },
    [dateHere, saved, date, type(2)],
  ),
  replacementHeifer: {
    ...form('PromoteToReplacementHeiferActivityForm', { own: [answer('PromotionTypeId', 3)] }, [
      dateHere,
      saved,
      date,
      type(32),
    ]),
    animal: { animalTypeId: 4, animalType: 'Replacement Heifer', breedStatusName: 'Open' },
  },
};

/**
 * Columns that the test does not compare, because every phone has its own values, such as local
 * ids.
 */
const localColumns = {
  id: 0,
  animalLocalId: 0,
  activityBatch: 0,
  activityType: 0,
  created_at: 0,
  updated_at: 0,
  activityFormData: 0,
};

test.each(Object.entries(cases) as [ActivityKind, Case<ActivityKind>][])(
  '%s is stored in one transaction, sent in the right format, and the same on another phone',
  async (name, { save, path, body, form, answers, animal, onOtherPhone, count = 3 }) => {
    const kind = phone.syncedActivityKindsByName[name];
    const animals = (await phone.AnimalManager.all()).slice(0, count);
    const record = save(animals) as never;
    phone.hardware.setConnected(false);

    const file = phone.hardware.database('my_database');
    const lastWrite = animal
      ? 'UPDATE ON animal'
      : `INSERT ON "${getTableName(kind.manager.table)}"`;
    const batches = await phone.BatchManager.all();
    file.exec(`CREATE TRIGGER full BEFORE ${lastWrite} BEGIN SELECT RAISE(ABORT, 'full'); END`);
    await expect(kind.add(record)).rejects.toThrow('full');
    file.exec('DROP TRIGGER full');
    expect(await kind.unsent()).toEqual([]);
    expect(await phone.BatchManager.all()).toEqual(batches);

    const rows = await kind.add(record);
    expect(await kind.unsent()).toEqual(rows);
    expect(await phone.AnimalManager.byLocalId(animals[0]?.id ?? '')).toMatchObject(animal ?? {});

    phone.hardware.setConnected(true);
    const before = backend.requests().at(-1)?.number;
    expect(await kind.push()).toBe(true);
    const ids = animals.map(({ sv_id }) => sv_id);
    expect(backend.requests(before).filter((request) => request.path === path)).toEqual([
      expect.objectContaining({ body: form?.(ids) ?? { ...commonBody, ...body?.(ids) } }),
    ]);

    await sync(other);
    for (const row of await kind.manager.byLocalIds(rows.map(({ id }) => id))) {
      const pulled = await other.syncedActivityKindsByName[name].manager.byServerId(
        row.sv_id as number,
      );
      expect({ ...pulled, ...localColumns }).toEqual({ ...row, ...onOtherPhone, ...localColumns });
      if (answers) {
        expect(pulled).toMatchObject({ activityFormData: expect.arrayContaining(answers) });
      }
    }
  },
);

test('a breeding keeps its day if the phone moves to another time zone before it is sent', async () => {
  const { breeding } = phone.syncedActivityKindsByName;
  const evening = '2026-07-02T05:30:00.000Z';
  const animals = (await phone.AnimalManager.all()).slice(0, 1);
  await breeding.add({ ...cases.breeding.save(animals), breedingDate: evening });
  setTimeZone('America/New_York');
  expect(await breeding.push()).toBe(true);
  setTimeZone('America/Denver');
  expect(backend.requests().at(-1)?.body).toMatchObject({ breedingDate: DAY_HERE });
});

test('a saved activity is tracked with readable values', async () => {
  phone.sentEvents.events.length = 0;
  const animals = (await phone.AnimalManager.all()).slice(0, 3);
  for (const name of ['pastureMovement', 'weaning', 'treatment'] as const) {
    phone.syncedActivityKindsByName[name].tell(cases[name].save(animals) as never);
  }
  await waitForBackgroundWork();
  const common = { 'Activity Date': DONE, 'Activity Name': 'Kind', Notes: 'cool morning' };
  expect(phone.sentEvents.events.map(({ properties }) => properties)).toMatchObject([
    {
      ...common,
      'Movement Date': DONE,
      'Movement Purpose': 'Breeding',
      'Activity Animal': animals.map(({ sv_id }) => sv_id).join(', '),
      'Previous Pasture': 'Home Paddock, Home Paddock',
      'New Pasture': 'Calf Pasture',
    },
    {
      ...common,
      'Activity Animal': animals.map(({ visualId }) => visualId).join(', '),
      Weight: '520, 521, 522',
    },
  ]);
});
