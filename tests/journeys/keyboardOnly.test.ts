import type { Locator, Page } from 'playwright-core';
import { signIn, startServerAndOpenApp, waitForSync, waitUntil } from './browser';
import { findVisible } from './userActions';

/** Somebody without a mouse: each key is counted, but for what is typed. */
function keyboardOf(page: Page) {
  let count = 0;
  const press = async (key: string) => {
    await page.keyboard.press(key);
    count += 1;
  };
  const isReached = (target: Locator) =>
    target.evaluate((element) => element === document.activeElement);

  /** Goes on with one key until this has the focus. */
  async function reach(target: Locator, key = 'Tab') {
    await target.waitFor();
    for (let tries = 0; !(await isReached(target)); tries += 1) {
      if (tries > 60) throw new Error(`No key leads to ${target}`);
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

test('by keyboard alone, a cow is weighed with few keys', async () => {
  const visit = await startServerAndOpenApp();
  const { page, sql } = visit;
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await signIn(visit);
  await waitForSync(visit);
  const keyboard = keyboardOf(page);

  // The tabs are one group, and the last of the page.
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
