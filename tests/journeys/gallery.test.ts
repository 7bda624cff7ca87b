import { openRanch, until } from './browser';
import { faults } from './faults';

const gallery = async () => {
  const { page } = await openRanch({ path: '/gallery' });
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.reload();
  await page.getByRole('heading', { name: 'Controls' }).waitFor();
  return page;
};

test('every control and sheet can be used by people who see little or nothing', async () => {
  const page = await gallery();
  expect(await faults(page)).toEqual([]);
  await page.getByRole('button', { name: 'A-098 Last Calving 07 May, 2025' }).waitFor();

  for (const name of [/^Location/, /^Breed, 2/, /^Date, 05/, /^Period/, 'Question', 'Notice']) {
    await page.getByRole('button', { name }).first().click();
    await page.getByRole('dialog').waitFor();
    expect(await faults(page, '[role=dialog]')).toEqual([]);
    await page.keyboard.press('Escape');
    await page.getByRole('dialog').waitFor({ state: 'detached' });
  }
});

test('a list of 5,000 is opened, searched and left by keyboard alone', async () => {
  const page = await gallery();
  const field = page.getByRole('button', { name: /^Location/ });
  const focused = () =>
    page.evaluate(() => Boolean(document.activeElement?.closest('[role=dialog]')));

  await field.focus();
  await page.keyboard.press('Enter');
  await page.getByRole('radio').first().waitFor();
  expect(await page.getByRole('radio').count()).toBeLessThan(100);

  await page.keyboard.press('Shift+Tab');
  expect(await focused()).toBe(true);
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  expect(await field.evaluate((element) => element === document.activeElement)).toBe(true);

  await page.keyboard.press('Enter');
  await page.getByRole('dialog').getByRole('searchbox').fill('pasture 4999');
  await page.getByRole('radio', { name: 'Pasture 4999' }).press('Enter');
  await page.getByRole('button', { name: 'Location, Pasture 4999' }).waitFor();
});

test('a day is picked by keyboard alone, also from another month', async () => {
  const page = await gallery();
  await page.getByRole('button', { name: /^Date, 05 Mar/ }).press('Enter');
  await page.getByRole('radio', { name: '05 March, 2026' }).focus();
  for (const key of ['ArrowUp', 'ArrowLeft', 'PageUp', 'ArrowDown']) await page.keyboard.press(key);
  const day = page.getByRole('radio', { name: '01 February, 2026' });
  await until(() => day.evaluate((element) => element === document.activeElement));
  expect(await page.locator('[role=dialog] [role=radio][tabindex="0"]').count()).toBe(1);
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'Date, 01 Feb, 2026' }).waitFor();
});
