import { addDays, format, subDays, subMonths } from 'date-fns';
import { signIn, startServerAndOpenApp, waitForSync, waitUntil } from './browser';
import { findAccessibilityErrors } from './findAccessibilityErrors';
import { findVisible, press, typeText } from './userActions';

async function signInAndOpen(screen: string) {
  const session = await startServerAndOpenApp();
  const { page } = session;
  await signIn(session);
  await waitForSync(session);
  await page.evaluate(
    (name) => (globalThis as never as { ranch: { open(name: string): void } }).ranch.open(name),
    screen,
  );
  return page;
}

test('lists, calendars and questions have no accessibility errors', async () => {
  const page = await signInAndOpen('AddAnimal');
  await press(page, 'Tap to add more information');
  await typeText(page, 'Cattle Name', 'Bella');
  // The first button opens a list, the second a calendar, and the third a dialog with a question.
  for (const name of [/^Location,/, /^Birth Date,/, 'Cancel']) {
    await findVisible(page, 'button', name).first().click();
    await page.getByRole('dialog').waitFor();
    expect(await findAccessibilityErrors(page, '[role=dialog]')).toEqual([]);
    await page.keyboard.press('Escape');
    await page.getByRole('dialog').waitFor({ state: 'detached' });
  }
});

test('a list with 5,000 options can be opened, searched and closed by keyboard', async () => {
  const page = await signInAndOpen('AddAnimal');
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
  const isFocusInDialog = () =>
    page.evaluate(() => Boolean(document.activeElement?.closest('[role=dialog]')));

  await field.focus();
  await page.keyboard.press('Enter');
  const rows = page.getByRole('dialog').getByRole('radio');
  await rows.first().waitFor();
  expect(await rows.count()).toBeLessThan(100);

  await page.keyboard.press('Shift+Tab');
  expect(await isFocusInDialog()).toBe(true);
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  expect(await field.evaluate((element) => element === document.activeElement)).toBe(true);

  await page.keyboard.press('Enter');
  await page.getByRole('dialog').getByRole('searchbox').fill('pasture 4999');
  await rows.and(page.getByRole('radio', { name: 'Pasture 4999' })).press('Enter');
  await findVisible(page, 'button', 'Location, Pasture 4999').waitFor();
});

test('a day in another month can be selected by keyboard', async () => {
  const page = await signInAndOpen('AddFinanceRecord');
  const today = new Date();
  const name = (day: Date) => format(day, 'dd MMMM, yyyy');
  await findVisible(page, 'button', /^Record Date,/).press('Enter');
  await page.getByRole('radio', { name: name(today) }).focus();
  for (const key of ['ArrowUp', 'ArrowLeft', 'PageUp', 'ArrowDown']) await page.keyboard.press(key);
  const expectedDay = addDays(subMonths(subDays(today, 8), 1), 7);
  const day = page.getByRole('radio', { name: name(expectedDay) });
  await waitUntil(() => day.evaluate((element) => element === document.activeElement));
  expect(await page.locator('[role=dialog] [role=radio][tabindex="0"]').count()).toBe(1);
  await page.keyboard.press('Enter');
  await findVisible(
    page,
    'button',
    `Record Date, ${format(expectedDay, 'dd MMM, yyyy')}`,
  ).waitFor();
});

test('saving an invalid form focuses the first invalid field and keeps the input', async () => {
  const page = await signInAndOpen('AddAnimal');
  await typeText(page, 'Cattle Name', 'Bella');
  await press(page, 'Save');
  const tag = page.getByLabel('Ear Tag', { exact: true });
  await waitUntil(() => tag.evaluate((input) => input === document.activeElement));
  expect(await page.getByText('Required', { exact: true }).count()).toBeGreaterThan(2);
  expect(await page.getByLabel('Cattle Name', { exact: true }).inputValue()).toBe('Bella');
});
