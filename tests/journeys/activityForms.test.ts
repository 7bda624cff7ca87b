import type { Page } from 'playwright-core';
import { ACTIVITY_TYPES } from '../../backend/catalogue/activityTypes';
import { signIn as signInAs } from '../../backend/client';
import type { Backend } from '../../backend/server';
import {
  signIn,
  startServerAndOpenApp,
  waitForAllScreens,
  waitForSync,
  waitUntil,
} from './browser';
import * as hands from './userActions';

type Step = (page: Page) => Promise<unknown>;

const type =
  (label: string, text: string): Step =>
  (page) =>
    hands.typeText(page, label, text);
const press =
  (name: string): Step =>
  (page) =>
    hands.findVisible(page, 'radio', name).click();

const closed = (page: Page) => page.getByRole('dialog').waitFor({ state: 'detached' });

const pick =
  (label: string, ...names: string[]): Step =>
  (page) =>
    hands.pickFromList(page, label, ...names);

async function addTo(label: string, name: string, page: Page) {
  await hands.press(page, new RegExp(`^${label}, `));
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('button', { name: /^Add New/i }).click();
  await dialog.getByRole('textbox').fill(name);
  await dialog.getByRole('button', { name: 'Add', exact: true }).click();
  return dialog;
}
const add =
  (label: string, name: string): Step =>
  async (page) => {
    await addTo(label, name, page);
    await closed(page);
  };

/** A name that the list has is said to be taken, whatever its case. */
const addTaken =
  (label: string, name: string): Step =>
  async (page) => {
    const dialog = await addTo(label, name, page);
    await dialog.getByText('Already exists').waitFor();
    await dialog.getByRole('button', { name: 'Cancel' }).click();
    await closed(page);
  };

const one = (dataKey: string, dataValue: unknown) => ({ dataKey, dataValue });
const many = (dataKey: string, ...dataValues: unknown[]) => ({ dataKey, dataValues });
const date = (dataKey = 'ActivityDate') =>
  one(dataKey, expect.stringMatching(/^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}Z$/));
const notes = one('Notes', null);
/** The id that a value has until the back end has numbered it. */
const LOCAL = expect.stringMatching(/[a-z]/);

/** Each form of the demo ranch: its table, what is filled in, and what is stored for it. */
const cases: Record<string, [table: string, steps: Step[], stored: object[]]> = {
  Observation: [
    'observationActivity',
    [
      pick('Observation Type', 'Injury'),
      press('Severe'),
      type('Detailed Description', 'Left hind'),
    ],
    [
      date(),
      one('ObservationTypeId', 4),
      one('ObservationTypeName', 'Injury'),
      one('SeverityStatusId', 3),
      one('DetailedDescription', 'Left hind'),
      notes,
    ],
  ],
  'Breeding Soundness Exam': [
    'breedingSoundnessExams',
    [pick('Results', 'Deferred'), type('Notes', 'Young bull')],
    [
      date(),
      one('ResultId', 3),
      one('BreedingSoundnessExamResultsName', 'Deferred'),
      one('FindingId', null),
      one('Notes', 'Young bull'),
      one('FindingIdName', ''),
    ],
  ],
  'Record Heat': [
    'recordHeat',
    [pick('Behaviour Indicating Heat', 'Restlessness', 'Mounting others')],
    [
      date(),
      one('ActivityEstrusDetectionId', null),
      many('ActivityBehaviorsIndicatingHeat', 4, 2),
      notes,
      one('ActivityEstrusDetectionIdName', ''),
    ],
  ],
  'Semen Collection': [
    'semenCollection',
    [
      pick('Container', 'Tank 1'),
      type('Volume of semen collected', '12.5'),
      type('Motility percentage', '80'),
    ],
    [
      date(),
      one('SemenContainerId', 1),
      one('SemenVolume', 12.5),
      one('MotilityPercentage', 80),
      one('MorphologyPercentage', null),
      one('SpermConcentration', null),
      notes,
    ],
  ],
  Milking: [
    'milkingSession',
    // The keypads of many languages have a comma for the decimal point.
    [type('Milk Yield', '12,5'), type('Milk Consumed', '2'), pick('Equipment Used', 'By Hand')],
    [
      one('MilkYield', 12.5),
      one('MilkConsumed', 2),
      one('MilkRemaining', '10.5'),
      one('MilkingDuration', null),
      one('EquipementUsedId', 4),
      one('EquipementUsedIdName', 'By Hand'),
      notes,
    ],
  ],
  'Milk Evaluation': [
    'milkEvaluation',
    [type('Milk Fat Percentage', '4.1'), type('Somatic Cell Count', '1,250'), press('No')],
    [
      one('MilkFatPercentage', 4.1),
      one('MilkProteinPercentage', null),
      one('MilkSolidContent', null),
      one('SomaticCellCount', 1250),
      one('MastitisDetectionId', 2),
      notes,
    ],
  ],
  'Body Condition Score': [
    'bodyConditionScore',
    [pick('Body Condition Score', '4')],
    [
      one('ScaleTypeId', 1),
      one('BodyConditionScoreId', 4),
      one('BodyConditionScoreIdName', '4'),
      notes,
    ],
  ],
  Vaccination: [
    'vaccination',
    // What is chosen after a value was added is what counts.
    [add('Vaccine Name', 'Blackleg'), pick('Vaccine Name', 'BVD-IBR'), type('Vet Name', 'Dr Hill')],
    [
      one('VaccineId', 2),
      one('VetName', 'Dr Hill'),
      one('ActivityVaccinationRouteId', null),
      one('NextVaccinationDate', null),
      notes,
      one('ActivityVaccinationRouteIdName', ''),
    ],
  ],
  Withdrawal: [
    'withdrawal',
    [type('Withdrawal Period', '14')],
    [date(), one('WithdrawalPeriod', 14), notes],
  ],
  Feeding: [
    'feeding',
    [
      addTaken('Feed Type', 'alfalfa hay '),
      add('Feed Type', ' Beet pulp '),
      type('Quantity Fed', '1250'),
    ],
    [
      date(),
      one('ActivityFeedTypeId', LOCAL),
      one('ActivityFeedTypeName', 'Beet pulp'),
      one('ActivityFeedingMethodId', null),
      one('QuantityFeed', 1250),
      one('Cost', 0),
      date('PaymentDate'),
      one('FinanceAgentId', null),
      notes,
      one('ActivityFeedingMethodIdName', ''),
    ],
  ],
  'Replacement Heifer': [
    'replacementHeiferActivity',
    [],
    [date(), one('PromotionTypeId', 3), notes, one('PromotionTypeId', 3)],
  ],
  'New Treatment': [
    'newTreatment',
    [pick('Diagnosis', 'Foot Rot'), type('Dosage', '10 ml'), type('Treatment Cost', '40')],
    [
      date(),
      one('ActivityDiagnosisId', 4),
      one('ActivityMedicationId', null),
      one('Dosage', '10 ml'),
      one('ActivityTreatmentRouteId', null),
      one('Cost', 40),
      date('PaymentDate'),
      one('FinanceAgentId', null),
      notes,
      one('ActivityMedicationIdName', ''),
      one('ActivityTreatmentRouteIdName', ''),
    ],
  ],
};

/** Who may take it, where that is not any cow. */
const subjects: Record<string, string> = {
  'Semen Collection': 'animalTypeId = 1',
  'Replacement Heifer': 'animalTypeId = 3 AND animalGenderId = 2',
};

/** The ways to an activity, each from a place of its own. */
const ways: Record<string, (page: Page, name: string, tag: string) => Promise<unknown>> = {
  activities: hands.startActivity,
  async herd(page, name, tag) {
    await hands.findVisible(page, 'tab', 'Cattle').click();
    await hands.selectAnimals(page, tag);
    await hands.press(page, 'More Activities');
    await hands.press(page, new RegExp(`^${name}( New)?$`));
    await hands.press(page, 'Perform now');
  },
  async alert(page, name, tag) {
    await hands.findVisible(page, 'tab', 'Dashboard').click();
    // The row goes on beyond the screen's edge.
    await hands
      .findVisible(page, 'button', /^Perform: /)
      .last()
      .scrollIntoViewIfNeeded();
    await hands.press(page, `Perform: ${tag}, ${name}`);
  },
  async notification(page, name) {
    await hands.findVisible(page, 'tab', /^Notification/).click();
    await hands.press(page, new RegExp(`"notification: ${name}"`));
  },
};

/** Each kind is opened in one of the ways. Two of them have no place among all activities. */
const wayTo = (name: string, at: number) => {
  const way = Object.keys(ways)[at % 4] as string;
  return ['Observation', 'Withdrawal'].includes(name) && at % 4 < 2 ? 'alert' : way;
};

const typeOf = (name: string) => ACTIVITY_TYPES.find(({ title }) => title === name)?.id ?? 0;

/** Plans an activity, due now. */
async function plan(backend: Backend, name: string, animal: number, way: string) {
  const owner = await signInAs(backend);
  const now = new Date().toISOString().slice(0, 19);
  await owner.post('/task/add-edit', {
    taskTitle: `${way}: ${name}`,
    taskTypeId: 100 + typeOf(name),
    taskStatusId: 1,
    eventDurationId: 1601,
    remindMeDate: now,
    dueDate: now,
    notes: '',
    frontendBatchId: name,
    morphs: [{ id: animal, name: 'Cattle' }],
  });
}

test('every form is filled on its own screen, whatever led there, and taken by the back end', async () => {
  const visit = await startServerAndOpenApp();
  const { page, backend, sql } = visit;
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await signIn(visit);
  await waitForSync(visit);
  const kinds = [];
  for (const [at, name] of Object.keys(cases).entries()) {
    const way = wayTo(name, at);
    const [animal] = await sql(
      `SELECT sv_id, visualId FROM animal WHERE ${subjects[name] ?? 'animalTypeId = 2'}
         AND animalStatusId = 1 AND NOT isDeleted ORDER BY visualId LIMIT 1`,
    );
    if (way === 'alert' || way === 'notification')
      await plan(backend, name, Number(animal?.sv_id), way);
    kinds.push({ name, way, tag: String(animal?.visualId) });
  }
  await page.reload();
  const plans = `SELECT id FROM notification WHERE taskName LIKE '%: %'`;
  const planned = kinds.filter(({ way }) => way === 'alert' || way === 'notification').length;
  await waitUntil(async () => (await sql(plans)).length === planned);
  await waitForSync(visit);
  // Alerts come of what the back end itself has planned.
  await sql(`UPDATE calendars SET isSystemGenerated = 1 WHERE name LIKE 'alert: %'`);
  await page.reload();
  await waitForSync(visit);
  await waitForAllScreens(visit);
  await page.context().setOffline(true);

  for (const { name, way, tag } of kinds) {
    const [table, steps, answers] = cases[name] as (typeof cases)[string];
    const stored = () =>
      sql(`SELECT activityTypeId AS type, activityFormData FROM ${table} WHERE sv_id = 0`);
    await ways[way]?.(page, name, tag);
    await page.getByRole('heading', { name, exact: true }).filter({ visible: true }).waitFor();
    for (const step of steps) await step(page);
    await hands.press(page, 'Perform Activity');
    await waitUntil(async () => (await stored()).length === 1);
    const [row] = await stored();
    expect([name, row?.type, JSON.parse(String(row?.activityFormData))]).toEqual([
      name,
      typeOf(name),
      answers,
    ]);
    await page.getByRole('heading', { name: 'Green Valley Dairy' }).waitFor();
  }
  const done = await sql(
    `SELECT name FROM calendars JOIN calendarEntity ON calendar_id = calendars.id
     WHERE name LIKE '%: %' AND 3 IN (statusId, taskStatusId) ORDER BY name`,
  );
  expect(done.map(({ name }) => name)).toEqual([
    'alert: Observation',
    'alert: Record Heat',
    'alert: Replacement Heifer',
    'notification: New Treatment',
    'notification: Semen Collection',
  ]);

  await page.context().setOffline(false);
  const tables = Object.values(cases).map(([table]) => `SELECT id FROM ${table} WHERE sv_id = 0`);
  await waitUntil(async () => (await sql(tables.join(' UNION ALL '))).length === 0);
});
