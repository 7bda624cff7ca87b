import type { Page } from 'playwright-core';
import { signIn, startServerAndOpenApp, waitForSync } from './browser';
import { findHeading, findVisible, openFormWithAnimals, press, typeText } from './userActions';

/**
 * Sheets whose last button lies above a button of the screen: the title of the screen, the steps
 * that open it, the button that opens the sheet, and the button that closes it.
 */
const cases: [
  title: string,
  open: (page: Page, cow: string) => Promise<unknown>,
  opener: RegExp,
  closer: RegExp,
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
  ['Cattle', (page) => findVisible(page, 'tab', 'Cattle').click(), /^Filters/, /^APPLY$/],
];

test('a double tap that opens or closes a sheet presses nothing below its first tap', async () => {
  const session = await startServerAndOpenApp();
  const { page, sql } = session;
  await signIn(session);
  await waitForSync(session);
  const [cow] = await sql(
    `SELECT visualId FROM animal WHERE animalTypeId = 2 AND animalStatusId = 1 AND breedStatusId = 1
       AND NOT isDeleted LIMIT 1`,
  );
  const sheet = page.getByRole('dialog');
  for (const [title, open, opener, closer] of cases) {
    await open(page, String(cow?.visualId));
    await findVisible(page, 'button', opener).dblclick({ delay: 100 });
    await sheet.getByRole('button', { name: closer }).dblclick({ delay: 100 });
    await sheet.waitFor({ state: 'detached' });
    // If the second tap had performed the activity, the screen would close soon.
    await page.waitForTimeout(1000);
    expect([title, await findHeading(page, title).count()]).toEqual([title, 1]);
    await page.goto(session.backend.url);
  }
});
