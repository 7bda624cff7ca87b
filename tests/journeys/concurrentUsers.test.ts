import { isDeepStrictEqual } from 'node:util';
import { createSignedInClient as signInToServer } from '../../backend/apiClientForTests';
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

const MARIA = 'maria@example.com';

/**
 * Returns what a device has stored about a cow: its data, and the movements and weights that the
 * test has recorded.
 */
const readRecords = async ({ sql }: BrowserSession, tag: string) => ({
  cow: await sql('SELECT weight, pasture FROM animal WHERE visualId = ?', tag),
  moves: await sql(
    "SELECT animalVisualId, pasture, notes FROM pastureMovement WHERE notes LIKE 'day of %' ORDER BY notes",
  ),
  weights: await sql(
    "SELECT animalVisualId, weight, notes FROM weightMeasurementAcitvity WHERE notes LIKE 'day of %' ORDER BY notes",
  ),
});

async function weigh({ page }: BrowserSession, tag: string, weight: string, notes: string) {
  await openFormWithAnimals(page, 'Weight Measurement', tag);
  await typeText(page, 'Current weight', weight);
  await typeText(page, 'Notes', notes);
  await press(page, 'Perform Activity');
  await page.getByText(/^Weight Measurement Activity has been performed/).waitFor();
}

async function move({ page }: BrowserSession, tag: string, to: string, notes: string) {
  await openFormWithAnimals(page, 'Location Movement', tag);
  await pickFromList(page, 'Movement To', to);
  await typeText(page, 'Notes', notes);
  await press(page, 'Perform Activity');
  await page.getByText(/^Location Movement has been performed/).waitFor();
}

test('two users change the same cow offline; after the sync both have the same records, and rejections are shown', async () => {
  const boss = await startServerAndOpenApp();
  const { backend } = boss;
  const office = await signInToServer(backend);
  const creek = { name: 'Lost Creek', description: '' };
  const { id } = (await office.post('/common/pastures/add', creek)).result;
  await signIn(boss);
  const maria = await openApp(backend);
  await signIn(maria, undefined, MARIA);
  const people = [boss, maria];
  for (const person of people) {
    await waitForSync(person);
    await waitForCodeOfAllScreens(person);
  }
  const cows = await boss.sql(
    `SELECT visualId FROM animal WHERE animalTypeId = 2 AND animalStatusId = 1 AND NOT isDeleted
       AND pasture <> 'Oak Ridge' ORDER BY visualId LIMIT 1`,
  );
  const cow = String(cows[0]?.visualId);

  for (const { page } of people) await page.context().setOffline(true);
  await weigh(boss, cow, '611', 'day of the boss');
  await move(boss, cow, 'Oak Ridge', 'day of the boss');
  await weigh(maria, cow, '622', 'day of Maria');
  await move(maria, cow, 'Lost Creek', 'day of Maria');
  await office.post('/common/pastures/remove', { id, pastureId: id });

  const pendingMessage = 'New records wait for the next sync.';
  for (const { page } of people) {
    await findVisible(page, 'tab', 'Dashboard').click();
    await page.getByText(pendingMessage).waitFor();
  }

  backend.faults([{ path: '*', every: 5, drop: 'answer' }]);
  for (const { page } of people) await page.context().setOffline(false);
  const countPending = async ({ sql }: BrowserSession) =>
    (await sql('SELECT id FROM batches WHERE sv_id = 0')).length;
  await waitUntil(async () => (await countPending(boss)) === 0, 90_000);

  const { page } = maria;
  await page.getByText('1 record could not be sent.').waitFor({ timeout: 90_000 });
  await press(page, 'View');
  const rejectionDialog = page.getByRole('dialog');
  await rejectionDialog.getByText('Location Movement').waitFor();
  await rejectionDialog.getByText(cow).waitFor();
  await rejectionDialog.getByText('"Lost Creek" has been deleted.').waitFor();
  await page.keyboard.press('Escape');
  await rejectionDialog.waitFor({ state: 'detached' });
  await boss.page.getByText(pendingMessage).waitFor({ state: 'detached' });
  expect(await boss.page.getByText('could not be sent').count()).toBe(0);

  await move(maria, cow, 'Oak Ridge', 'day of Maria, again');
  await findVisible(page, 'tab', 'Dashboard').click();
  await page.getByText('1 record could not be sent.').waitFor({ state: 'detached' });
  await waitUntil(async () => (await countPending(maria)) === 0, 90_000);

  const haveSameRecords = async () => {
    const [one, other] = await Promise.all(people.map((person) => readRecords(person, cow)));
    return isDeepStrictEqual(one, other);
  };
  await waitUntil(async () => {
    if (await haveSameRecords()) return true;
    for (const { page } of people) {
      const syncButton = findVisible(page, 'button', 'Sync Now');
      if (await syncButton.isEnabled()) await syncButton.click();
    }
    return false;
  }, 90_000);
  const withNotes = (...notes: string[]) =>
    notes.map((notes) => expect.objectContaining({ notes }));
  expect(await readRecords(boss, cow)).toEqual({
    cow: [expect.objectContaining({ pasture: 'Oak Ridge' })],
    moves: withNotes('day of Maria', 'day of Maria, again', 'day of the boss'),
    weights: withNotes('day of Maria', 'day of the boss'),
  });
});
