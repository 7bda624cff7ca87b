import {
  openApp,
  signIn,
  startServerAndOpenApp,
  waitForCodeOfAllScreens,
  waitForSync,
  waitUntil,
} from './browser';
import { press } from './userActions';

test('an expense with a new category is added offline, sent once, and deleted on all devices', async () => {
  const session = await startServerAndOpenApp();
  const { page, backend } = session;
  const sentTo = (path: string) =>
    backend.requests().filter((request) => request.path === path).length;
  const stored = async ({ sql } = session) =>
    (await sql("SELECT sv_id, isDeleted FROM finance WHERE financeDetail = 'Diesel'"))[0];
  await signIn(session);
  await waitForSync(session);
  await waitForCodeOfAllScreens(session);
  await press(page, 'Menu');
  await press(page, 'Finances');

  await page.context().setOffline(true);
  await press(page, 'Add Record');
  await page.getByRole('radio', { name: 'Expense' }).click();
  await press(page, /^Expense Type/);
  await press(page, 'Add new expense category');
  await page.getByLabel('Expense Type').filter({ visible: true }).last().fill('Diesel');
  await press(page, 'Add');
  await page.getByLabel('Cost').fill('1840.25');
  await press(page, 'Save');
  await page.getByText('Finance added successfully!').waitFor();
  await page.getByText('Diesel').waitFor();
  expect(await stored()).toEqual({ sv_id: 0, isDeleted: 0 });

  await page.context().setOffline(false);
  await waitUntil(async () => Number((await stored())?.sv_id) > 0);
  expect(sentTo('/finance/add-edit')).toBe(1);
  const otherSession = await openApp(backend);
  await signIn(otherSession);
  await waitForSync(otherSession);
  expect((await stored(otherSession))?.isDeleted).toBe(0);

  await page.getByRole('tab', { name: 'History' }).click();
  await press(page, /^Filters/);
  await page.getByRole('radio', { name: 'Expense' }).click();
  await press(page, /^Expense Type/);
  await page.getByRole('radio', { name: 'Diesel' }).click();
  await press(page, 'APPLY');
  const checkbox = page.getByRole('checkbox');
  await waitUntil(async () => (await checkbox.count()) === 1);
  await checkbox.click();
  await press(page, 'Delete');
  await press(page, 'Confirm');
  await page.getByText('No Finance!').waitFor();
  expect((await stored())?.isDeleted).toBe(1);
  expect(sentTo('/finance/delete')).toBe(1);
  await press(otherSession.page, 'Sync Now');
  await waitUntil(async () => (await stored(otherSession))?.isDeleted === 1);
});
