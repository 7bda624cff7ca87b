import { activityKinds } from '@/constants/activityKinds';
import { database } from '@/database/database';
import * as tables from '@/database/tables/activityTables';
import { animal, workers } from '@/database/tables/animalsAndRanch';
import { enums, forms } from '@/database/tables/listsAndForms';
import { t } from '@/localization/i18n';
import type { Activity } from '@/store/recordTypes';
import { createSampleFormField } from '../../../../tests/helpers/sampleFormField';
import { getActivityDetails } from './activityDetails';
import { getActivitySummary } from './activityTexts';
import { getCurrentRecordNames } from './currentRecordNames';
import { getLabelledFormAnswers } from './labelledFormAnswers';

const units = { WeightUnit: 'lbs', CurrencyUnit: '$' };
const noon = new Date(2026, 2, 5, 12).getTime();

beforeEach(async () => {
  await database.open();
  await database.clear();
  await database.write(async (writer) => {
    await writer.insert(workers).values({ sv_id: 5, fullName: 'Ana Ruiz' });
    await writer.insert(animal).values([
      { sv_id: 1, visualId: 'B-1', isDeleted: true },
      { sv_id: 2, visualId: 'B-2' },
      { sv_id: 3, visualId: 'D-3' },
    ]);
    await writer.insert(enums).values([
      { id: 'cause', sv_id: 0, name: 'Lightning', entityType: 'DeathCause' },
      { id: 'score', sv_id: 4, name: 'Good', entityType: 'UdderScore' },
      { id: 'vet', sv_id: 6, name: 'Dr. Lee', entityType: 'FinanceVendor' },
      { id: 'shop', sv_id: 6, name: 'Meat Inc.', entityType: 'FinanceCustomer' },
      { id: 'tank', sv_id: 7, name: 'Renamed Tank', entityType: 'SemenContainer' },
    ]);
  });
});

type Kind = keyof typeof activityKinds;

/** Stores an activity and returns its summary and its details. */
async function textsOf(kind: Kind, table: object, rows: object[], inAnimalHistory = false) {
  const activityTypeId = activityKinds[kind].id;
  const [first] = await database.write((writer) =>
    writer
      .insert(table as typeof tables.newTreatment)
      .values(rows.map((row) => ({ movementDate: noon, activityTypeId, ...row })))
      .returning(),
  );
  const facts = (await getActivityDetails(first as Activity, t, units)).facts;
  const sources = { ...(await getCurrentRecordNames()), t, units };
  const total = rows.reduce((sum, row) => sum + Number(Object(row).weight ?? 0), 0);
  return {
    line: getActivitySummary(
      first as Activity,
      { count: rows.length, total },
      sources,
      inAnimalHistory,
    ),
    facts: Object.fromEntries(facts.map(({ label, value }) => [label, value])),
    animals: facts.flatMap(({ animals = [] }) => animals),
  };
}

test.each([
  [
    'weaning',
    tables.weaningActivity,
    [
      { weight: '250.1', udderScoreId: 4 },
      { weight: '250.9', udderScoreId: 4 },
      { weight: '251', udderScoreId: 4 },
    ],
    'Avg. Weaning Weight: 250.666 lbs',
    { 'Weaning Weight': '250.1 lbs', 'Udder Score': 'Good' },
  ],
  [
    'deadAnimal',
    tables.deadAnimalRecord,
    [{ causeOfDeathId: 'cause', causeOfDeath: 'Storm' }],
    'Cause of Death: Lightning',
    { 'Cause of Death': 'Lightning' },
  ],
  [
    'pastureMovement',
    tables.pastureMovement,
    [{ pastureId: 99, pasture: 'Old Field', activityContactId: 5 }],
    'Moved to Old Field',
    { 'Movement To': 'Old Field', 'Movement By': 'Ana Ruiz', Purpose: undefined },
  ],
  [
    'calving',
    tables.calvingActivity,
    [{ calves: '[{"visualId":"F-1"},{"visualId":"F-2"}]' }],
    'Ear Tag: F-1, F-2',
    { 'Ear Tag': 'F-1, F-2', 'Birthing Ease': undefined },
  ],
  ['calving', tables.calvingActivity, [{ calves: '{damaged' }], 'Ear Tag: N/A', { 'Ear Tag': '' }],
] as const)('%s has a summary and details', async (kind, table, rows, line, facts) => {
  jest.spyOn(console, 'warn').mockImplementation();
  const { line: written, facts: opened } = await textsOf(kind, table, [...rows]);
  expect(written).toBe(line);
  expect(opened).toMatchObject(facts);
});

test.each<[object[], string]>([
  [[{ dataKey: 'TreatmentName', dataValue: 'Drench' }], 'Drench Performed'],
  [[], 'Performed'],
])('the summary of a treatment with %j contains its name', async (activityFormData, line) => {
  expect((await textsOf('treatment', tables.newTreatment, [{ activityFormData }])).line).toBe(line);
});

test.each([
  ['weightMeasurement', '1250.5', '1,250.500 lbs', '1,250.5 lbs'],
  ['weightMeasurement', '250', '250 lbs', '250 lbs'],
  ['weaning', '250', '250.000 lbs', '250 lbs'],
  ['yearling', '1250.5', '1250.500 lbs', '1,250.5 lbs'],
] as const)(
  'a %s of %s reads %s on the dashboard and %s in the history',
  async (kind, weight, dashboard, history) => {
    const row = { weight, movementDate: noon, activityTypeId: activityKinds[kind].id } as Activity;
    const weightIn = async (options: object) =>
      (await getActivityDetails(row, t, units, options)).facts[1]?.value;
    expect(await weightIn({ threeDecimals: true })).toBe(dashboard);
    expect(await weightIn({})).toBe(history);
  },
);

test.each([
  [
    'groupMovement',
    tables.groupMovementActivity,
    { groupId: 0, group: 'Heifers', previousGroupId: 2, previousGroupName: 'Calves' },
    'Moved to Heifers from Calves',
  ],
  ['deadAnimal', tables.deadAnimalRecord, { causeOfDeath: 'Scours' }, 'Death due to Scours'],
  [
    'weaning',
    tables.weaningActivity,
    { weight: '250' },
    'Weaned On: 05 Mar, 2026\nWeaning Weight: 250 lbs',
  ],
  [
    'yearling',
    tables.yearlingActivity,
    { weight: '410' },
    'Yearling Date: 05 Mar, 2026\nYearling Weight: 410 lbs',
  ],
] as const)('the history of one animal says more about a %s', async (kind, table, row, line) => {
  expect((await textsOf(kind, table, [row], true)).line).toBe(line);
});

test('the details of a breeding depend on its method and contain deleted bulls', async () => {
  const breeding = {
    breedingMethodId: 3,
    breedingMethod: 'IVF',
    technicianName: 'Kim',
    donorCow: 3,
    donorCowVisualId: 'D-3',
    semenContainerId: '7',
    semenContainer: 'Tank 1',
    bull: '[1,2,77]',
    bullVisualId: '["B-1","B-2","B-77"]',
    cost: 1250,
    paymentDate: 0,
    financeAgentId: 6,
  };
  const { line, facts, animals } = await textsOf('breeding', tables.breedingMovement, [breeding]);
  expect(line).toBe('IVF Breeding to Bull B-1, B-2, B-77');
  expect(Object.entries(facts)).toEqual([
    ['Method', 'IVF'],
    ['Breeding Date', '05 Mar, 2026'],
    ['Container', 'Renamed Tank'],
    ['Donor Cow', 'D-3'],
    ['Name of Technician', 'Kim'],
    ['Bull', 'B-1, B-2, B-77'],
    ['Cost', '$1,250'],
    ['Date of payment', undefined],
    ['Finance Vendor', 'Dr. Lee'],
  ]);
  expect(animals.map(({ visualId, isDeleted }) => [visualId, isDeleted])).toEqual([
    ['D-3', false],
    ['B-1', true],
    ['B-2', false],
  ]);
});

test('the details of a form contain the labels of its fields, names instead of ids, and formatted dates', async () => {
  const field = (dataKey: string, fieldTypeId: number, more: object = {}) => ({
    dataKey,
    fieldTypeId,
    name: dataKey,
    ...more,
  });
  await database.write((writer) =>
    writer.insert(forms).values({
      dataKey: 'Seen',
      forms: [
        [
          field('ActivityDate', 18),
          field('UdderScoreId', 3, { entityType: 'UdderScore' }),
          field('Scale', 2, { selectionValues: [{ id: 1, name: '1 - 5' }] }),
          field('Dose', 5, { unit: 'ml', rules: [{ name: 'isAverageField' }] }),
          field('Rest', 19, { unit: 'L' }),
          field('Batch', 1),
          field('Notes', 7),
        ],
      ] as never,
    }),
  );
  const stamp = '2026-03-05T10:30:00.000Z';
  const { facts } = await textsOf('observation', tables.observationActivity, [
    {
      formDataKey: 'Seen',
      activityFormData: [
        { dataKey: 'ActivityDate', dataValue: stamp },
        { dataKey: 'UdderScoreId', dataValues: ['score'] },
        { dataKey: 'UdderScoreIdName', dataValues: ['Good'] },
        { dataKey: 'Scale', dataValue: 1 },
        { dataKey: 'Dose', dataValue: 0 },
        { dataKey: 'Rest', dataValue: '14.6' },
        { dataKey: 'Batch', dataValue: '2026' },
        { dataKey: 'Notes', dataValue: 'Calm' },
      ],
    },
  ]);
  const time = new Date(stamp);
  const here = [time.getHours(), time.getMinutes()].map((part) => String(part).padStart(2, '0'));
  expect(Object.values(facts)).toEqual([
    `05 Mar, 2026 | ${here.join(':')}`,
    'Good',
    '1 - 5',
    '0 ml',
    '14.6 L',
    '2026',
  ]);
});

// In this test, the form's unit is pounds, but the ranch's preferred unit is kilograms.
test.each([
  [3.333, 3, '10 kg'],
  [3.375, 3, '10.125 kg'],
  [0.667, 3, '2 kg'],
  [1.125, 1, '1.125 kg'],
])('a share of %d for each of %d animals is shown as a total of %s', (dataValue, count, value) => {
  const fed = createSampleFormField('Fed', 5, {
    unit: 'lbs',
    rules: [{ name: 'isAverageField' }] as never,
  });
  const context = { t, units: { ...units, WeightUnit: 'kg', AreaUnit: '' }, count, lists: [] };
  const facts = getLabelledFormAnswers(
    [{ dataKey: 'Fed', dataValue }],
    { forms: [[fed]] },
    context,
  );
  expect(facts).toEqual([{ label: 'Fed', value }]);
});

test('selected options keep their names after the server has removed them from the form', () => {
  const selectionValues = [{ id: 1, name: 'Healthy' }] as never;
  const facts = getLabelledFormAnswers(
    [
      { dataKey: 'FindingId', dataValue: 3 },
      { dataKey: 'FindingIdName', dataValue: 'Sole Ulcer' },
      { dataKey: 'Legs', dataValues: [1, 2] },
      { dataKey: 'LegsName', dataValues: ['Sound', 'Hind'] },
    ],
    {
      forms: [
        ['FindingId', 'Legs'].map((key) => createSampleFormField(key, 3, { selectionValues })),
      ],
    },
    { t, units, count: 1, lists: [] },
  );
  expect(facts.map(({ value }) => value)).toEqual(['Sole Ulcer', 'Healthy, Hind']);
});
