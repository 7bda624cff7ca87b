import type { Page } from 'playwright-core';
import { createSignedInClient as signInAs } from '../../backend/apiClientForTests';
import { ACTIVITY_TYPES } from '../../backend/catalogue/activityTypes';
import type { Backend } from '../../backend/server';
import {
  signIn,
  startServerAndOpenApp,
  waitForCodeOfAllScreens,
  waitForSync,
  waitUntil,
} from './browser';
import * as userActions from './userActions';

type Step = (page: Page) => Promise<unknown>;

const type =
  (label: string, text: string): Step =>
  (page) =>
    userActions.typeText(page, label, text);
const press =
  (name: string): Step =>
  (page) =>
    userActions.findVisible(page, 'radio', name).click();

const closed = (page: Page) => page.getByRole('dialog').waitFor({ state: 'detached' });

const pick =
  (label: string, ...names: string[]): Step =>
  (page) =>
    userActions.pickFromList(page, label, ...names);

async function addTo(label: string, name: string, page: Page) {
  await userActions.press(page, new RegExp(`^${label}, `));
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

/**
 * Adds an option that differs from an existing one only in upper and lower case, and expects an
 * error.
 */
const addDuplicate =
  (label: string, name: string): Step =>
  async (page) => {
    const dialog = await addTo(label, name, page);
    await dialog.getByText('Already exists').waitFor();
    await dialog.getByRole('button', { name: 'Cancel' }).click();
    await closed(page);
  };

const singleValue = (dataKey: string, dataValue: unknown) => ({ dataKey, dataValue });
const multipleValues = (dataKey: string, ...dataValues: unknown[]) => ({ dataKey, dataValues });
const date = (dataKey = 'ActivityDate') =>
  singleValue(dataKey, expect.stringMatching(/^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}Z$/));
const notes = singleValue('Notes', null);
/** Matches a local id, which a new list value has until the server returns its id. */
const LOCAL_ID = expect.stringMatching(/[a-z]/);

/**
 * Test data for each activity form: the database table, the steps that fill in the form, and the
 * form data that the app must store.
 */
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
      singleValue('ObservationTypeId', 4),
      singleValue('ObservationTypeName', 'Injury'),
      singleValue('SeverityStatusId', 3),
      singleValue('DetailedDescription', 'Left hind'),
      notes,
    ],
  ],
  'Breeding Soundness Exam': [
    'breedingSoundnessExams',
    [pick('Results', 'Deferred'), type('Notes', 'Young bull')],
    [
      date(),
      singleValue('ResultId', 3),
      singleValue('BreedingSoundnessExamResultsName', 'Deferred'),
      singleValue('FindingId', null),
      singleValue('Notes', 'Young bull'),
      singleValue('FindingIdName', ''),
    ],
  ],
  'Record Heat': [
    'recordHeat',
    [pick('Behaviour Indicating Heat', 'Restlessness', 'Mounting others')],
    [
      date(),
      singleValue('ActivityEstrusDetectionId', null),
      multipleValues('ActivityBehaviorsIndicatingHeat', 4, 2),
      notes,
      singleValue('ActivityEstrusDetectionIdName', ''),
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
      singleValue('SemenContainerId', 1),
      singleValue('SemenVolume', 12.5),
      singleValue('MotilityPercentage', 80),
      singleValue('MorphologyPercentage', null),
      singleValue('SpermConcentration', null),
      notes,
    ],
  ],
  Milking: [
    'milkingSession',
    // The amount is typed with a comma, because in many languages the number keypad has a comma as
    // the decimal separator.
    [type('Milk Yield', '12,5'), type('Milk Consumed', '2'), pick('Equipment Used', 'By Hand')],
    [
      singleValue('MilkYield', 12.5),
      singleValue('MilkConsumed', 2),
      singleValue('MilkRemaining', '10.5'),
      singleValue('MilkingDuration', null),
      singleValue('EquipementUsedId', 4),
      singleValue('EquipementUsedIdName', 'By Hand'),
      notes,
    ],
  ],
  'Milk Evaluation': [
    'milkEvaluation',
    [type('Milk Fat Percentage', '4.1'), type('Somatic Cell Count', '1,250'), press('No')],
    [
      singleValue('MilkFatPercentage', 4.1),
      singleValue('MilkProteinPercentage', null),
      singleValue('MilkSolidContent', null),
      singleValue('SomaticCellCount', 1250),
      singleValue('MastitisDetectionId', 2),
      notes,
    ],
  ],
  'Body Condition Score': [
    'bodyConditionScore',
    [pick('Body Condition Score', '4')],
    [
      singleValue('ScaleTypeId', 1),
      singleValue('BodyConditionScoreId', 4),
      singleValue('BodyConditionScoreIdName', '4'),
      notes,
    ],
  ],
  Vaccination: [
    'vaccination',
    // The user first adds a new vaccine, which the form selects automatically, and then selects
    // another vaccine. The app must store only the vaccine that was selected last.
    [add('Vaccine Name', 'Blackleg'), pick('Vaccine Name', 'BVD-IBR'), type('Vet Name', 'Dr Hill')],
    [
      singleValue('VaccineId', 2),
      singleValue('VetName', 'Dr Hill'),
      singleValue('ActivityVaccinationRouteId', null),
      singleValue('NextVaccinationDate', null),
      notes,
      singleValue('ActivityVaccinationRouteIdName', ''),
    ],
  ],
  Withdrawal: [
    'withdrawal',
    [type('Withdrawal Period', '14')],
    [date(), singleValue('WithdrawalPeriod', 14), notes],
  ],
  Feeding: [
    'feeding',
    [
      addDuplicate('Feed Type', 'alfalfa hay '),
      add('Feed Type', ' Beet pulp '),
      type('Quantity Fed', '1250'),
    ],
    [
      date(),
      singleValue('ActivityFeedTypeId', LOCAL_ID),
      singleValue('ActivityFeedTypeName', 'Beet pulp'),
      singleValue('ActivityFeedingMethodId', null),
      singleValue('QuantityFeed', 1250),
      singleValue('Cost', 0),
      date('PaymentDate'),
      singleValue('FinanceAgentId', null),
      notes,
      singleValue('ActivityFeedingMethodIdName', ''),
    ],
  ],
  'Replacement Heifer': [
    'replacementHeiferActivity',
    [],
    [date(), singleValue('PromotionTypeId', 3), notes, singleValue('PromotionTypeId', 3)],
  ],
  'New Treatment': [
    'newTreatment',
    [pick('Diagnosis', 'Foot Rot'), type('Dosage', '10 ml'), type('Treatment Cost', '40')],
    [
      date(),
      singleValue('ActivityDiagnosisId', 4),
      singleValue('ActivityMedicationId', null),
      singleValue('Dosage', '10 ml'),
      singleValue('ActivityTreatmentRouteId', null),
      singleValue('Cost', 40),
      date('PaymentDate'),
      singleValue('FinanceAgentId', null),
      notes,
      singleValue('ActivityMedicationIdName', ''),
      singleValue('ActivityTreatmentRouteIdName', ''),
    ],
  ],
};

/**
 * SQL conditions that select suitable animals for activities that can't be recorded for every cow.
 */
const animalConditions: Record<string, string> = {
  'Semen Collection': 'animalTypeId = 1',
  'Replacement Heifer': 'animalTypeId = 3 AND animalGenderId = 2',
};

/** Functions that open an activity's form from different places in the app. */
const openFrom: Record<string, (page: Page, name: string, tag: string) => Promise<unknown>> = {
  activities: userActions.openFormWithAnimals,
  async herd(page, name, tag) {
    await userActions.findVisible(page, 'tab', 'Cattle').click();
    await userActions.selectAnimals(page, tag);
    await userActions.press(page, 'More Activities');
    await userActions.press(page, new RegExp(`^${name}( New)?$`));
    await userActions.press(page, 'Perform now');
  },
  async alert(page, name, tag) {
    await userActions.findVisible(page, 'tab', 'Dashboard').click();
    // Scrolls to the last alert, because the row of alerts extends beyond the edge of the screen.
    await userActions
      .findVisible(page, 'button', /^Perform: /)
      .last()
      .scrollIntoViewIfNeeded();
    await userActions.press(page, `Perform: ${tag}, ${name}`);
  },
  async notification(page, name) {
    await userActions.findVisible(page, 'tab', /^Notification/).click();
    await userActions.press(page, new RegExp(`"notification: ${name}"`));
  },
};

/**
 * Chooses the place in the app from which the test opens a form. Observation and Withdrawal are
 * opened from an alert or a notification, because the lists of activities don't contain them.
 */
const choosePlace = (name: string, at: number) => {
  const place = Object.keys(openFrom)[at % 4] as string;
  return ['Observation', 'Withdrawal'].includes(name) && at % 4 < 2 ? 'alert' : place;
};

const activityTypeId = (name: string) =>
  ACTIVITY_TYPES.find(({ title }) => title === name)?.id ?? 0;

/** Creates a task for an activity. The task is due now. */
async function createTask(backend: Backend, name: string, animal: number, place: string) {
  const owner = await signInAs(backend);
  const now = new Date().toISOString().slice(0, 19);
  await owner.post('/task/add-edit', {
    taskTitle: `${place}: ${name}`,
    taskTypeId: 100 + activityTypeId(name),
    taskStatusId: 1,
    eventDurationId: 1601,
    remindMeDate: now,
    dueDate: now,
    notes: '',
    frontendBatchId: name,
    morphs: [{ id: animal, name: 'Cattle' }],
  });
}

test('every activity form opens from each place, stores its values and reaches the server', async () => {
  const session = await startServerAndOpenApp();
  const { page, backend, sql } = session;
  await signIn(session);
  await waitForSync(session);
  const forms = [];
  for (const [at, name] of Object.keys(cases).entries()) {
    const place = choosePlace(name, at);
    const [animal] = await sql(
      `SELECT sv_id, visualId FROM animal WHERE ${animalConditions[name] ?? 'animalTypeId = 2'}
         AND animalStatusId = 1 AND NOT isDeleted ORDER BY visualId LIMIT 1`,
    );
    if (place === 'alert' || place === 'notification')
      await createTask(backend, name, Number(animal?.sv_id), place);
    forms.push({ name, place, tag: String(animal?.visualId) });
  }
  await page.reload();
  const notificationQuery = `SELECT id FROM notification WHERE taskName LIKE '%: %'`;
  const taskCount = forms.filter(
    ({ place }) => place === 'alert' || place === 'notification',
  ).length;
  await waitUntil(async () => (await sql(notificationQuery)).length === taskCount);
  await waitForSync(session);
  // Marks these tasks as generated by the server, because the dashboard shows alerts only for such
  // tasks.
  await sql(`UPDATE calendars SET isSystemGenerated = 1 WHERE name LIKE 'alert: %'`);
  await page.reload();
  await waitForSync(session);
  await waitForCodeOfAllScreens(session);
  await page.context().setOffline(true);

  for (const { name, place, tag } of forms) {
    const [table, steps, expectedFormData] = cases[name] as (typeof cases)[string];
    const stored = () =>
      sql(`SELECT activityTypeId AS type, activityFormData FROM ${table} WHERE sv_id = 0`);
    await openFrom[place]?.(page, name, tag);
    await page.getByRole('heading', { name, exact: true }).filter({ visible: true }).waitFor();
    for (const step of steps) await step(page);
    await userActions.press(page, 'Perform Activity');
    await waitUntil(async () => (await stored()).length === 1);
    const [row] = await stored();
    expect([name, row?.type, JSON.parse(String(row?.activityFormData))]).toEqual([
      name,
      activityTypeId(name),
      expectedFormData,
    ]);
    await page.getByRole('heading', { name: 'Green Valley Dairy' }).waitFor();
  }
  const done = await sql(
    `SELECT name FROM calendars JOIN calendarEntity ON calendar_id = calendars.id
     WHERE name LIKE '%: %' AND 3 IN (statusId, taskStatusId) ORDER BY name`,
  );
  expect(done.map(({ name }) => name)).toEqual([
    'alert: Body Condition Score',
    'alert: Observation',
    'alert: Record Heat',
    'alert: Replacement Heifer',
    'alert: Withdrawal',
    'notification: New Treatment',
    'notification: Semen Collection',
    'notification: Vaccination',
  ]);

  await page.context().setOffline(false);
  const tables = Object.values(cases).map(([table]) => `SELECT id FROM ${table} WHERE sv_id = 0`);
  await waitUntil(async () => (await sql(tables.join(' UNION ALL '))).length === 0);
});
