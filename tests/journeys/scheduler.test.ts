import { openRanch, signIn, synced, until } from './browser';

test('a task for three animals reminds of itself, is done from there, and found done', async () => {
  const visit = await openRanch();
  const { page, sql } = visit;
  const press = (name: string | RegExp) =>
    page.getByRole('button', { name, exact: true }).filter({ visible: true }).click();
  const openDay = async () => {
    await press('Menu');
    await press(/^Scheduler/);
    await press('Week');
    await page.getByRole('radio', { name: 'Day' }).click();
  };
  const stored = async () =>
    (await sql("SELECT sv_id, taskStatusId FROM calendars WHERE name = 'Weigh three'"))[0];

  await signIn(visit);
  await synced(visit);
  await openDay();
  await press('Create an Event');
  await page.getByLabel('Title').fill('Weigh three');
  await press(/Add Activity/);
  await page.getByRole('radio', { name: 'Weight Measurement' }).click();
  for (const at of [0, 1, 2]) await page.getByRole('checkbox').nth(at).click();
  await press('Continue');
  await press('Create');
  await page.getByText('Event added successfully').waitFor();
  await page.getByRole('button', { name: /^Weigh three, / }).waitFor();

  // The reminder comes from the back end, once that knows the task.
  await page.reload();
  await until(async () => Number((await stored())?.sv_id) > 0);
  await synced(visit);
  await page.getByRole('tab', { name: /Notification/ }).click();
  await page.getByText('Reminder for "Weigh three"').click();
  await page.getByLabel('Avg. Weight').first().fill('900');
  await press('Perform Activity');
  await until(async () => (await stored())?.taskStatusId === 3);

  await openDay();
  await press(/^Weigh three, /);
  await page.getByRole('heading', { name: 'Weigh three' }).waitFor();
  expect(await page.getByRole('button', { name: 'Mark as Done' }).count()).toBe(0);
});
