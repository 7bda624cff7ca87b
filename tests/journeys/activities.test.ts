import {
  type BrowserSession,
  openApp,
  signIn,
  startServerAndOpenApp,
  waitForCodeOfAllScreens,
  waitForSync,
  waitUntil,
} from './browser';
import { findVisible, pickFromList, press, selectAnimals, typeText } from './userActions';

/** Returns what a device has stored about the animals and activities of this test. */
const readRecords = ({ sql }: BrowserSession, tags: string[]) =>
  Promise.all([
    sql(
      `SELECT visualId, animalStatus, pasture FROM animal WHERE visualId IN (?, ?) ORDER BY visualId`,
      ...tags,
    ),
    sql('SELECT pasture, notes FROM pastureMovement WHERE notes = ?', 'by hand'),
    sql('SELECT cost, notes FROM saleManagementActivity WHERE notes = ?', 'by hand'),
    sql('SELECT amount, financeDetailId FROM finance WHERE amount = 301.5'),
  ]);

test('cows are moved and sold offline, and after a sync another device has the same records', async () => {
  const session = await startServerAndOpenApp();
  const { page, backend, sql } = session;
  await signIn(session);
  await waitForSync(session);
  await waitForCodeOfAllScreens(session);
  const cows = await sql(
    `SELECT visualId FROM animal WHERE animalTypeId = 2 AND animalStatusId = 1 AND NOT isDeleted
       AND pasture <> 'Oak Ridge' ORDER BY visualId LIMIT 2`,
  );
  const tags = cows.map(({ visualId }) => String(visualId));
  const chosen = page.getByText('2 Animals Selected').filter({ visible: true });
  await page.context().setOffline(true);

  await findVisible(page, 'tab', 'Cattle').click();
  await selectAnimals(page, ...tags);
  await press(page, 'More Activities');
  await press(page, /^Promote To Bull/);
  await page.getByText(/not eligible for promoting to bull/).waitFor();
  await press(page, 'Back to Activities');

  // After a press on the back button, the same animals must still be selected on the previous
  // screen.
  await chosen.waitFor();
  await press(page, 'More Activities');
  await press(page, /^Location Movement/);
  await press(page, 'Perform now');
  await page.getByRole('heading', { name: 'Location Movement' }).waitFor();
  await press(page, 'Back');
  await chosen.waitFor();
  await press(page, 'Back');
  await page.getByRole('heading', { name: /^Cattle/ }).waitFor();
  await chosen.waitFor();

  await press(page, 'More Activities');
  await press(page, /^Location Movement/);
  await press(page, 'Perform now');
  await pickFromList(page, 'Movement To', 'Oak Ridge');
  await typeText(page, 'Notes', 'by hand');
  // The next screen has a tab at the button's position. The second tap must not open it.
  await findVisible(page, 'button', 'Perform Activity').dblclick({ delay: 100 });
  await page.getByText(/^Location Movement has been performed/).waitFor();

  await findVisible(page, 'tab', 'Cattle').click();
  await selectAnimals(page, ...tags);
  await press(page, 'More Activities');
  await press(page, /^Sale/);
  await press(page, 'Perform now');
  await typeText(page, 'Sale Price', '301.5');
  await typeText(page, 'Notes', 'by hand');
  await press(page, 'Perform Activity');
  await page.getByText(/^Sale Activity has been performed/).waitFor();

  await page.context().setOffline(false);
  const pendingRecords =
    'SELECT id FROM batches WHERE sv_id = 0 UNION SELECT id FROM finance WHERE sv_id = 0';
  await waitUntil(async () => (await sql(pendingRecords)).length === 0);
  await waitForSync(session);
  const otherSession = await openApp(backend);
  await signIn(otherSession);
  await waitForSync(otherSession);
  const records = await readRecords(session, tags);
  const sold = { animalStatus: 'Sold', pasture: '' };
  const duplicateRow = (values: object) =>
    [values, values].map((row) => ({ ...row, notes: 'by hand' }));
  expect(records).toEqual([
    tags.map((visualId) => ({ visualId, ...sold })),
    duplicateRow({ pasture: 'Oak Ridge' }),
    duplicateRow({ cost: 150.75 }),
    [{ amount: 301.5, financeDetailId: 8 }],
  ]);
  expect(await readRecords(otherSession, tags)).toEqual(records);
});

test('all cows of a group are weighed one by one and moved together on a small phone', async () => {
  const session = await startServerAndOpenApp({ viewport: { width: 360, height: 640 } });
  const { page, sql } = session;
  await signIn(session);
  await waitForSync(session);
  const herd = (column: string) =>
    sql(`SELECT ${column} AS value FROM animal WHERE cattleGroups LIKE '%Milking Herd%' AND NOT isDeleted
      ORDER BY value`).then((rows) => rows.map(({ value }) => value));
  const start = async (activity: string) => {
    const buttons = [
      'Menu',
      'Groups',
      /^Milking Herd/,
      'Add Activity',
      RegExp(activity),
      'Perform now',
    ];
    for (const button of buttons) await press(page, button);
  };

  await start('Weight Measurement');
  await typeText(page, 'Avg. Weight', '500');
  await press(page, 'Edit');
  await page.getByRole('dialog').getByLabel('Current weight').first().fill('');
  const weights = (await herd('id')).map((_, at) => 900 + at);
  expect(weights.length).toBeGreaterThan(30);
  for (const weight of weights) {
    await page.keyboard.type(String(weight));
    await page.keyboard.press('Enter');
  }
  await press(page, 'Save');
  await press(page, 'Perform Activity');
  await page.getByRole('heading', { name: 'Green Valley Dairy' }).waitFor();
  expect(await herd('weight')).toEqual(weights);

  const former = await herd('pasture');
  await start('Location Movement');
  await pickFromList(page, 'Movement To', 'Oak Ridge');
  await press(page, 'Perform Activity');
  await page.getByRole('heading', { name: 'Green Valley Dairy' }).waitFor();
  expect(await herd('pasture')).toEqual(weights.map(() => 'Oak Ridge'));
  const moved = await sql(`SELECT previousPastureName AS value FROM pastureMovement
    WHERE activityBatch = (SELECT id FROM batches ORDER BY rowid DESC LIMIT 1) ORDER BY value`);
  expect(moved.map(({ value }) => value)).toEqual(former);
});
