import type { Page } from 'playwright-core';
import {
  type BrowserSession,
  openApp,
  signIn,
  startServerAndOpenApp,
  waitForCodeOfAllScreens,
  waitForSync,
  waitUntil,
} from './browser';
import { findVisible, openFormWithAnimals, pickFromList, press, typeText } from './userActions';

const waitForSuccess = (page: Page, activity: string) =>
  page
    .getByText(new RegExp(`^${activity} activity has been performed successfully`, 'i'))
    .waitFor();

/** Saves the open form and waits for the success message. */
async function perform(page: Page, activity: string) {
  await press(page, 'Perform Activity');
  await waitForSuccess(page, activity);
}

/** Reads a cow, its calves and the records of its breeding from the database of this browser. */
const readRecords = async ({ sql }: BrowserSession, cow: string) =>
  Promise.all([
    sql(
      `SELECT visualId, animalStatus, breedStatusName, damId > 0 AS hasDam, damVisualId, sireId,
         date(birthDate / 1000, 'unixepoch') AS born, weaningWeight, expectedCalvingDate, pastureId
       FROM animal WHERE visualId IN (?, 'T1', 'T2') ORDER BY visualId`,
      cow,
    ),
    sql(
      `SELECT breedingMethod, bullVisualId, cost, date(movementDate / 1000, 'unixepoch') AS day
       FROM breedingMovement
       WHERE notes = 'cycle'`,
    ),
    sql(
      `SELECT (SELECT group_concat(visualId) FROM animal WHERE sv_id IN
           (SELECT coalesce(value ->> 'sv_id', value ->> 'id') FROM json_each(calves))) AS calves,
         birthingEaseId FROM calvingActivity WHERE notes = 'cycle'`,
    ),
    sql(`SELECT amount, financeDetailId FROM finance WHERE amount = 123.5`),
  ]);

test('a cow’s breeding cycle is recorded offline, and after a sync another device has the same records', async () => {
  const session = await startServerAndOpenApp({ viewport: { width: 360, height: 640 } });
  const { page, backend, sql } = session;
  await signIn(session);
  await waitForSync(session);
  await waitForCodeOfAllScreens(session);
  const [openCow] = await sql(
    `SELECT visualId FROM animal WHERE animalTypeId = 2 AND animalStatusId = 1 AND breedStatusId = 1
       AND NOT isDeleted LIMIT 1`,
  );
  const cow = String(openCow?.visualId);
  await page.context().setOffline(true);
  // Closes the offline banner, which would cover several activities on a small phone.
  await press(page, 'Close');

  await openFormWithAnimals(page, 'Record Heat', cow);
  await perform(page, 'Record Heat');

  await openFormWithAnimals(page, 'Breeding', cow);
  await typeText(page, 'Breeding Cost', '123.5');
  await typeText(page, 'Notes', 'cycle');
  await press(page, /^Bull/);
  await page.getByRole('dialog').getByRole('checkbox').first().click();
  await press(page, 'OK (1)');
  await perform(page, 'Breeding');

  await openFormWithAnimals(page, 'Pregnancy Check', cow);
  await findVisible(page, 'radio', 'Pregnant').click();
  await press(page, /^Expected Calving Date/);
  await press(page, 'Today');
  await perform(page, 'Pregnancy');

  await openFormWithAnimals(page, 'Calving', cow);
  await pickFromList(page, 'Birthing Ease', 'Easy Pull');
  await typeText(page, 'Notes', 'cycle');
  await press(page, 'Add Calf');
  const earTag = page.getByLabel('Ear Tag', { exact: true }).filter({ visible: true });
  const dialog = page.getByRole('dialog');
  await typeText(page, 'Ear Tag', 'T1');
  await findVisible(page, 'radio', 'Heifer').click();
  await press(page, 'Save');
  await press(page, 'Yes');
  await dialog.waitFor({ state: 'detached' });
  // When the form for the second calf opens, the ear tag field has the focus, and no errors are
  // shown yet.
  await waitUntil(() => earTag.evaluate((input) => input === document.activeElement));
  expect(await page.getByText('Required', { exact: true }).count()).toBe(0);
  // The browser's forward button opens the form anew. It still knows the first calf.
  await page.goBack();
  await findVisible(page, 'button', 'Add Another Calf').waitFor();
  await page.goForward();
  await typeText(page, 'Ear Tag', 't1');
  await findVisible(page, 'radio', 'Heifer').click();
  await press(page, 'Save');
  await dialog.getByRole('button', { name: 'Cancel' }).click();
  // The form scrolls back to the ear tag, because another calf already has it.
  await waitUntil(() => earTag.evaluate((input) => input.getBoundingClientRect().top > 0));
  await typeText(page, 'Ear Tag', 'T2');
  await press(page, 'Save');
  await press(page, 'No');
  await dialog.getByRole('button', { name: 'Save' }).click();
  await waitForSuccess(page, 'Calving');

  await openFormWithAnimals(page, 'Dead Animal Record', 'T2');
  await pickFromList(page, 'Cause of Death', 'Bloat');
  await perform(page, 'Dead Animal');

  await openFormWithAnimals(page, 'Weaning', 'T1');
  await typeText(page, 'Weaning Weight', '210');
  await perform(page, 'Weaning');

  await page.context().setOffline(false);
  await waitUntil(async () => (await sql('SELECT id FROM batches WHERE sv_id = 0')).length === 0);
  await waitForSync(session);
  const otherSession = await openApp(backend);
  await signIn(otherSession);
  await waitForSync(otherSession);
  const records = await readRecords(session, cow);
  expect(records).toMatchObject([
    expect.arrayContaining([
      expect.objectContaining({ visualId: 'T1', damVisualId: cow, weaningWeight: 210, hasDam: 1 }),
      expect.objectContaining({ visualId: 'T2', damVisualId: cow, animalStatus: 'Dead' }),
    ]),
    [{ breedingMethod: 'Natural', cost: 123.5 }],
    [{ calves: 'T1,T2' }],
    [{ amount: 123.5 }],
  ]);
  expect(await readRecords(otherSession, cow)).toEqual(records);
});

test('recording a death removes the animal from its tasks and from the animal list', async () => {
  const session = await startServerAndOpenApp();
  const { page, sql } = session;
  await signIn(session);
  await waitForSync(session);
  const [planned] = await sql(
    `SELECT visualId, sv_id FROM animal WHERE animalStatusId = 1 AND sv_id IN
       (SELECT entityId FROM calendarEntity WHERE entityName = 'Cattle') LIMIT 1`,
  );
  const tag = String(planned?.visualId);
  await openFormWithAnimals(page, 'Dead Animal Record', tag);
  await pickFromList(page, 'Cause of Death', 'Bloat');
  await perform(page, 'Dead Animal');
  expect(
    await sql(
      `SELECT id FROM calendarEntity WHERE entityName = 'Cattle' AND entityId = ?`,
      Number(planned?.sv_id),
    ),
  ).toEqual([]);
  await findVisible(page, 'tab', 'Cattle').click();
  await page
    .getByPlaceholder(/^Search/)
    .filter({ visible: true })
    .fill(tag);
  await page.getByText('No Result Found').waitFor();
});
