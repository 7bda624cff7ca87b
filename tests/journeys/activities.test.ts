import type { Page } from 'playwright-core';
import {
  type BrowserSession,
  openApp,
  signIn,
  startServerAndOpenApp,
  waitForAllScreens,
  waitForSync,
  waitUntil,
} from './browser';
import { findVisible, pickFromList, press, selectAnimals, typeText } from './userActions';

/** What the whole ranch should know of them. */
const known = ({ sql }: BrowserSession, tags: string[]) =>
  Promise.all([
    sql(
      `SELECT visualId, animalStatus, pasture FROM animal WHERE visualId IN (?, ?) ORDER BY visualId`,
      ...tags,
    ),
    sql('SELECT pasture, notes FROM pastureMovement WHERE notes = ?', 'by hand'),
    sql('SELECT cost, notes FROM saleManagementActivity WHERE notes = ?', 'by hand'),
    sql('SELECT amount, financeDetailId FROM finance WHERE amount = 301.5'),
  ]);

/** Presses a button, and tells the role of what lies in its place as soon as the screen has changed. */
async function pressAndLookBelow(page: Page, name: string) {
  const button = await findVisible(page, 'button', name).elementHandle();
  const below = page.evaluate(async (pressed) => {
    const { left, top, width, height } = (pressed as HTMLElement).getBoundingClientRect();
    while (pressed?.isConnected) await new Promise(requestAnimationFrame);
    const hit = document.elementFromPoint(left + width / 2, top + height / 2);
    return hit?.closest('[role]')?.getAttribute('role');
  }, button);
  await press(page, name);
  return below;
}

test('cows chosen in the herd are moved and sold without a connection, and another phone agrees', async () => {
  const visit = await startServerAndOpenApp();
  const { page, backend, sql } = visit;
  await signIn(visit);
  await waitForSync(visit);
  await waitForAllScreens(visit);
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

  // Whoever only looks comes back the same way, with the same animals.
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
  // The second tap of a double tap would open another tab.
  expect(await pressAndLookBelow(page, 'Perform Activity')).not.toBe('tab');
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
  const waiting =
    'SELECT id FROM batches WHERE sv_id = 0 UNION SELECT id FROM finance WHERE sv_id = 0';
  await waitUntil(async () => (await sql(waiting)).length === 0);
  await waitForSync(visit);
  const other = await openApp(backend);
  await signIn(other);
  await waitForSync(other);
  const here = await known(visit, tags);
  const sold = { animalStatus: 'Sold', pasture: '' };
  const row = (values: object) => [values, values].map((one) => ({ ...one, notes: 'by hand' }));
  expect(here).toEqual([
    tags.map((visualId) => ({ visualId, ...sold })),
    row({ pasture: 'Oak Ridge' }),
    row({ cost: 150.75 }),
    [{ amount: 301.5, financeDetailId: 8 }],
  ]);
  expect(await known(other, tags)).toEqual(here);
});

test('some forty cows of a group are weighed one after the other, and moved together, by one thumb', async () => {
  const visit = await startServerAndOpenApp({ viewport: { width: 360, height: 640 } });
  const { page, sql } = visit;
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await signIn(visit);
  await waitForSync(visit);
  const herd = (fact: string) =>
    sql(`SELECT ${fact} AS fact FROM animal WHERE cattleGroups LIKE '%Milking Herd%' AND NOT isDeleted
      ORDER BY fact`).then((rows) => rows.map((row) => row.fact));
  const start = async (activity: string) => {
    const ways = [
      'Menu',
      'Groups',
      /^Milking Herd/,
      'Add Activity',
      RegExp(activity),
      'Perform now',
    ];
    for (const way of ways) await press(page, way);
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

  await start('Location Movement');
  await pickFromList(page, 'Movement To', 'Oak Ridge');
  await press(page, 'Perform Activity');
  await page.getByRole('heading', { name: 'Green Valley Dairy' }).waitFor();
  expect(await herd('pasture')).toEqual(weights.map(() => 'Oak Ridge'));
});
