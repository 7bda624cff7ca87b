import { addDays, format, subDays, subMonths } from 'date-fns';
import { findAccessibilityErrors } from './accessibility';
import { signIn, startServerAndOpenApp, waitForSync, waitUntil } from './browser';
import { findVisible, press, typeText } from './userActions';

async function opened(screen: string) {
  const visit = await startServerAndOpenApp();
  const { page } = visit;
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await signIn(visit);
  await waitForSync(visit);
  await page.evaluate(
    (name) => (globalThis as never as { ranch: { open(name: string): void } }).ranch.open(name),
    screen,
  );
  return page;
}

test('every kind of sheet can be used by people who see little or nothing', async () => {
  const page = await opened('AddAnimal');
  await press(page, 'Tap to add more information');
  await typeText(page, 'Cattle Name', 'Bella');
  // A list, a calendar and a question.
  for (const name of [/^Location,/, /^Birth Date,/, 'Cancel']) {
    await findVisible(page, 'button', name).first().click();
    await page.getByRole('dialog').waitFor();
    expect(await findAccessibilityErrors(page, '[role=dialog]')).toEqual([]);
    await page.keyboard.press('Escape');
    await page.getByRole('dialog').waitFor({ state: 'detached' });
  }
});

test('a list of 5,000 is opened, searched and left by keyboard alone', async () => {
  const page = await opened('AddAnimal');
  await page.evaluate(() => {
    const pastures = Array.from({ length: 5000 }, (_, at) => ({
      id: `p${at}`,
      sv_id: at + 1,
      name: `Pasture ${at + 1}`,
    }));
    (
      globalThis as never as { ranch: { store: { dispatch(action: object): void } } }
    ).ranch.store.dispatch({ type: 'GET_PASTURES_SUCCESS', payload: { pastures } });
  });
  const field = findVisible(page, 'button', /^Location,/);
  const focused = () =>
    page.evaluate(() => Boolean(document.activeElement?.closest('[role=dialog]')));

  await field.focus();
  await page.keyboard.press('Enter');
  const rows = page.getByRole('dialog').getByRole('radio');
  await rows.first().waitFor();
  expect(await rows.count()).toBeLessThan(100);

  await page.keyboard.press('Shift+Tab');
  expect(await focused()).toBe(true);
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  expect(await field.evaluate((element) => element === document.activeElement)).toBe(true);

  await page.keyboard.press('Enter');
  await page.getByRole('dialog').getByRole('searchbox').fill('pasture 4999');
  await rows.and(page.getByRole('radio', { name: 'Pasture 4999' })).press('Enter');
  await findVisible(page, 'button', 'Location, Pasture 4999').waitFor();
});

test('a day is picked by keyboard alone, also from another month', async () => {
  const page = await opened('AddFinanceRecord');
  const today = new Date();
  const name = (day: Date) => format(day, 'dd MMMM, yyyy');
  await findVisible(page, 'button', /^Record Date,/).press('Enter');
  await page.getByRole('radio', { name: name(today) }).focus();
  for (const key of ['ArrowUp', 'ArrowLeft', 'PageUp', 'ArrowDown']) await page.keyboard.press(key);
  const picked = addDays(subMonths(subDays(today, 8), 1), 7);
  const day = page.getByRole('radio', { name: name(picked) });
  await waitUntil(() => day.evaluate((element) => element === document.activeElement));
  expect(await page.locator('[role=dialog] [role=radio][tabindex="0"]').count()).toBe(1);
  await page.keyboard.press('Enter');
  await findVisible(page, 'button', `Record Date, ${format(picked, 'dd MMM, yyyy')}`).waitFor();
});

test('a refused form says what is wrong at the first field that is, and loses nothing', async () => {
  const page = await opened('AddAnimal');
  await typeText(page, 'Cattle Name', 'Bella');
  await press(page, 'Save');
  const tag = page.getByLabel('Ear Tag', { exact: true });
  await waitUntil(() => tag.evaluate((input) => input === document.activeElement));
  expect(await page.getByText('Required', { exact: true }).count()).toBeGreaterThan(2);
  expect(await page.getByLabel('Cattle Name', { exact: true }).inputValue()).toBe('Bella');
});
