import type { Locator, Page } from 'playwright-core';
import { signIn, startServerAndOpenApp, waitForSync, waitUntil } from './browser';
import { findVisible, press } from './userActions';

/** Simulates a user without a mouse and counts the pressed keys, except for typed text. */
function keyboardUser(page: Page) {
  let count = 0;
  const press = async (key: string) => {
    await page.keyboard.press(key);
    count += 1;
  };
  const isFocused = (target: Locator) =>
    target.evaluate((element) => element === document.activeElement);

  /** Presses `key` until the element has the focus. */
  async function reach(target: Locator, key = 'Tab') {
    await target.waitFor();
    for (let tries = 0; !(await isFocused(target)); tries += 1) {
      if (tries > 60) throw new Error(`${target} can't be reached by keyboard`);
      await press(key);
    }
  }

  return {
    count: () => count,
    press,
    reach,
    async open(target: Locator, key?: string) {
      await reach(target, key);
      await press('Enter');
    },
  };
}

test('a cow can be weighed by keyboard with fewer than 60 keys', async () => {
  const session = await startServerAndOpenApp();
  const { page, sql } = session;
  await signIn(session);
  await waitForSync(session);
  const keyboard = keyboardUser(page);

  // The tab bar is the last element of the page, and arrow keys move between its tabs.
  await keyboard.reach(findVisible(page, 'tab', /^Notification/), 'Shift+Tab');
  await keyboard.open(findVisible(page, 'tab', 'Activities'), 'ArrowLeft');
  await keyboard.reach(findVisible(page, 'radio', 'All'));
  await keyboard.reach(findVisible(page, 'radio', 'Sales & Records'), 'ArrowLeft');
  await keyboard.press('Space');
  await keyboard.open(findVisible(page, 'button', 'Weight Measurement'));
  await keyboard.reach(page.getByPlaceholder(/^Search/).filter({ visible: true }));
  await page.keyboard.type('h003');
  await waitUntil(async () => (await findVisible(page, 'button', /Weight/).count()) === 1);
  await keyboard.open(findVisible(page, 'button', /^H003/));
  await keyboard.open(findVisible(page, 'button', 'Continue'));
  await keyboard.reach(page.getByLabel(/^Current weight/i));
  await page.keyboard.type('901');
  await keyboard.open(findVisible(page, 'button', 'Perform Activity'));
  await page.getByRole('heading', { name: 'Green Valley Dairy' }).waitFor();

  expect(await sql("SELECT weight FROM animal WHERE visualId = 'H003'")).toEqual([{ weight: 901 }]);
  expect(keyboard.count()).toBeLessThan(60);
});

test('while a sheet closes, keys and clicks already reach the form', async () => {
  const session = await startServerAndOpenApp({ animated: true });
  const { page } = session;
  await signIn(session);
  await waitForSync(session);
  await findVisible(page, 'tab', 'Cattle').click();
  const filters = findVisible(page, 'button', /^Filters/);
  await filters.press('Enter');
  await findVisible(page, 'button', /^Breed/).press('Enter');
  await page.getByRole('dialog', { name: /breed/i }).waitFor();
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  expect(await filters.evaluate((button) => button === document.activeElement)).toBe(true);

  await press(page, 'Add Animal');
  await findVisible(page, 'button', /^Breed, /).press('Enter');
  await findVisible(page, 'radio', 'Angus').press('Enter');
  // An accidental second press, which must not open the list again.
  await page.keyboard.press('Enter');
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await page.getByRole('dialog', { name: 'Select location' }).waitFor();

  await page.keyboard.press('Escape');
  const earTag = page.getByLabel('Ear Tag', { exact: true }).filter({ visible: true });
  await earTag.click();
  // Types until the sheet has disappeared, which takes 150 ms.
  await page.keyboard.type('X1234', { delay: 60 });
  expect(await earTag.inputValue()).toBe('X1234');
});
