import {
  openApp,
  signIn,
  startServerAndOpenApp,
  waitForAllScreens,
  waitForSync,
  waitUntil,
} from './browser';
import { press } from './userActions';

test('an expense with a category of its own is booked offline, sent, found and deleted for everybody', async () => {
  const visit = await startServerAndOpenApp();
  const { page, backend } = visit;
  const sentTo = (path: string) => backend.requests().filter((one) => one.path === path).length;
  const stored = async ({ sql } = visit) =>
    (await sql("SELECT sv_id, isDeleted FROM finance WHERE financeDetail = 'Diesel'"))[0];
  await signIn(visit);
  await waitForSync(visit);
  await waitForAllScreens(visit);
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
  const other = await openApp(backend);
  await signIn(other);
  await waitForSync(other);
  expect((await stored(other))?.isDeleted).toBe(0);

  await page.getByRole('tab', { name: 'History' }).click();
  await press(page, /^Filters/);
  await page.getByRole('radio', { name: 'Expense' }).click();
  await press(page, /^Expense Type/);
  await page.getByRole('radio', { name: 'Diesel' }).click();
  await press(page, 'APPLY');
  const mark = page.getByRole('checkbox');
  await waitUntil(async () => (await mark.count()) === 1);
  await mark.click();
  await press(page, 'Delete');
  await press(page, 'Confirm');
  await page.getByText('No Finance!').waitFor();
  expect((await stored())?.isDeleted).toBe(1);
  expect(sentTo('/finance/delete')).toBe(1);
  await press(other.page, 'Sync Now');
  await waitUntil(async () => (await stored(other))?.isDeleted === 1);
});
