import type { Locator, Page } from 'playwright-core';
import { openRanch, signIn, synced, until, type Visit } from './browser';

type Step = (form: Locator, page: Page) => Promise<unknown>;

const type =
  (label: string, text: string): Step =>
  (form) =>
    form.getByLabel(label, { exact: true }).fill(text);
const press =
  (name: string): Step =>
  (form) =>
    form.getByRole('radio', { name }).click();

const open = (form: Locator, label: string) =>
  form.getByRole('button', { name: new RegExp(`^${label}, `) }).click();
const closed = (page: Page) => page.getByRole('dialog').waitFor({ state: 'detached' });

const pick =
  (label: string, ...names: string[]): Step =>
  async (form, page) => {
    await open(form, label);
    for (const name of names)
      await page.getByRole('dialog').getByLabel(name, { exact: true }).click();
    const done = page.getByRole('dialog').getByRole('button', { name: 'OK' });
    if (await done.isVisible()) await done.click();
    await closed(page);
  };
async function addTo(label: string, name: string, form: Locator, page: Page) {
  await open(form, label);
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('button', { name: /^Add New/i }).click();
  await dialog.getByRole('textbox').fill(name);
  await dialog.getByRole('button', { name: 'Add', exact: true }).click();
  return dialog;
}
const add =
  (label: string, name: string): Step =>
  async (form, page) => {
    await addTo(label, name, form, page);
    await closed(page);
  };

/** A name that the list has is said to be taken, whatever its case. */
const addTaken =
  (label: string, name: string): Step =>
  async (form, page) => {
    const dialog = await addTo(label, name, form, page);
    await dialog.getByText('Already exists').waitFor();
    await page.keyboard.press('Escape');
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
      one('Cost', null),
      date('PaymentDate'),
      one('FinanceAgentId', null),
      notes,
      one('ActivityFeedingMethodIdName', ''),
    ],
  ],
  'Replacement Heifer': [
    'replacementHeiferActivity',
    [],
    [date(), one('PromotionTypeId', 3), notes],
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

async function draw(page: Page, name: string) {
  await page.getByRole('button', { name: /^Definition, / }).click();
  await page.getByRole('radio', { name, exact: true }).click();
  await closed(page);
  return page.getByRole('form', { name });
}

const save = (form: Locator) => form.getByRole('button', { name: 'Save the form' }).click();

async function storedIn({ sql }: Visit, table: string) {
  const [row] = await sql(`SELECT activityFormData FROM ${table} WHERE sv_id = 0 LIMIT 1`);
  return JSON.parse(String(row?.activityFormData));
}

test('every form of the ranch is filled, stored as asked, and taken by the back end', async () => {
  const visit = await openRanch();
  const { page, backend, sql } = visit;
  await signIn(visit);
  await synced(visit);
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.goto(`${backend.url}/gallery`);

  for (const [name, [table, steps, stored]] of Object.entries(cases)) {
    const form = await draw(page, name);
    for (const step of steps) await step(form, page);
    await save(form);
    await form.getByRole('status').waitFor();
    expect([name, await storedIn(visit, table)]).toEqual([name, stored]);
  }

  await page.goto(backend.url);
  const tables = Object.values(cases).map(([table]) => `SELECT id FROM ${table} WHERE sv_id = 0`);
  await until(async () => (await sql(tables.join(' UNION ALL '))).length === 0);
});

test('a refused form says what is wrong at the first field that is, and loses nothing', async () => {
  const { page } = await openRanch({ path: '/gallery' });
  await page.emulateMedia({ reducedMotion: 'reduce' });
  const form = await draw(page, 'Sixty fields');
  await type('Text 1', 'typed')(form, page);
  await type('Remarks 6', 'kept')(form, page);
  await type('Amount 3', '250')(form, page);
  await save(form);

  const text = form.getByLabel('Text 2', { exact: true });
  await until(() => text.evaluate((input) => input === document.activeElement));
  await page.getByText('Must be 100 or less').waitFor();
  await text.fill('now');
  expect(await form.getByLabel('Remarks 6').inputValue()).toBe('kept');
  expect(await form.getByText('Required').count()).toBe(4);
});
