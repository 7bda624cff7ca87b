import type { Page } from 'playwright-core';
import { signIn, startServerAndOpenApp, waitForSync } from './browser';
import { openScreenWithSampleData } from './openScreenWithSampleData';
import { findHeading, findVisible, openFormWithAnimals, press, typeText } from './userActions';

/**
 * For each screen: its title, the steps that open it, and the buttons that open and close its
 * sheets. The button that closes a sheet lies above a button of the screen or sheet below.
 */
const cases: [
  title: string,
  open: (page: Page, cow: string) => Promise<unknown>,
  ...buttons: RegExp[],
][] = [
  ['Breeding', (page, cow) => openFormWithAnimals(page, 'Breeding', cow), /^Bull,/, /^OK/],
  [
    'Weight Measurement',
    async (page, cow) => {
      await openFormWithAnimals(page, 'Weight Measurement', cow, 'H003');
      await typeText(page, 'Avg. Weight', '900');
    },
    /^Edit$/,
    /^Save$/,
  ],
  [
    'Create an Event',
    async (page) => {
      await press(page, 'Menu');
      await press(page, /^Scheduler/);
      await press(page, 'Create an Event');
      await typeText(page, 'Title', 'Vet visit');
    },
    /^Date & Time,/,
    /^Confirm$/,
  ],
  [
    'Cattle',
    (page) => findVisible(page, 'tab', 'Cattle').click(),
    /^Filters/,
    /^Breed,/,
    /^OK/,
    /^APPLY$/,
  ],
  [
    'Add Animal',
    async (page) => {
      await findVisible(page, 'tab', 'Cattle').click();
      await press(page, 'Add Animal');
    },
    /^Group,/,
    /^Add New Group$/,
    /^Close$/,
    // This button disappears, and a field with a sheet takes its place.
    /^Tap to add more information/,
  ],
];

test('the second tap of a double tap presses nothing that the first one has uncovered', async () => {
  const session = await startServerAndOpenApp({ animated: true });
  const { page, sql } = session;
  await signIn(session);
  await waitForSync(session);
  const [cow] = await sql(
    `SELECT visualId FROM animal WHERE animalTypeId = 2 AND animalStatusId = 1 AND breedStatusId = 1
       AND NOT isDeleted LIMIT 1`,
  );
  for (const [title, open, ...buttons] of cases) {
    await open(page, String(cow?.visualId));
    for (const name of buttons) await findVisible(page, 'button', name).dblclick({ delay: 100 });
    await page.getByRole('dialog').waitFor({ state: 'detached' });
    // If the second tap had performed the activity, the screen would close soon.
    await page.waitForTimeout(1000);
    expect([title, await findHeading(page, title).count()]).toEqual([title, 1]);
    await page.goto(session.backend.url);
  }
});

test('a double tap opens a picture, and another one closes it without opening the picture below', async () => {
  const session = await startServerAndOpenApp({ animated: true });
  const { page, backend, sql } = session;
  await signIn(session);
  await waitForSync(session);
  const url = `${backend.url}/favicon.ico`;
  await sql('UPDATE animal SET media = ?', JSON.stringify([1, 2].map((id) => ({ id, url }))));
  await findVisible(page, 'tab', 'Cattle').click();
  await page.getByRole('searchbox').filter({ visible: true }).fill('H003');
  await press(page, /^H003/);
  const secondPicture = findVisible(page, 'button', 'Images 2');
  await secondPicture.scrollIntoViewIfNeeded();
  await findVisible(page, 'button', 'Images 1').dblclick({ delay: 100 });
  const openPicture = findVisible(page, 'button', 'Close');
  // Waits until the second tap of the double tap would have closed the picture.
  await page.waitForTimeout(1000);
  const { x = 0, y = 0 } = (await secondPicture.boundingBox()) ?? {};
  await openPicture.dblclick({ position: { x: x + 20, y: y + 20 }, delay: 100 });
  await page.waitForTimeout(1000);
  expect(await openPicture.count()).toBe(0);
});

test('"Select All" ignores taps only after the first selection has put it in the place of a record', async () => {
  const session = await startServerAndOpenApp();
  const { page } = session;
  await signIn(session);
  await waitForSync(session);
  const selectAll = findVisible(page, 'button', 'Select All');
  const status = page.getByRole('status').filter({ visible: true, hasText: 'Selected' });
  const tapSelectAll = async () => {
    const { x = 0, y = 0, width = 0, height = 0 } = (await selectAll.boundingBox()) ?? {};
    await page.mouse.click(x + width / 2, y + height / 2);
  };

  await findVisible(page, 'tab', 'Cattle').click();
  const firstCheckbox = page.getByRole('checkbox').filter({ visible: true }).first();
  await firstCheckbox.waitFor();
  // On a busy machine, the next tap can take longer than the time for which "Select All" ignores taps.
  // So the app's clock stands still until then. `pauseAt` accepts only a time in the future.
  await page.clock.pauseAt(Date.now() + 10_000);
  await firstCheckbox.click();
  await tapSelectAll();
  await page.clock.resume();
  await page.waitForTimeout(1000);
  expect(await status.innerText()).toBe('1 Animal Selected');
  await tapSelectAll();
  await status.filter({ hasText: /^\d{2,}/ }).waitFor();

  await openScreenWithSampleData(session, 'AnimalList');
  await tapSelectAll();
  await status.filter({ hasText: /^[1-9]/ }).waitFor();
});
