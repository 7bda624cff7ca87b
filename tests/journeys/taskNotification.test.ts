import { signIn, startServerAndOpenApp, waitForSync, waitUntil } from './browser';
import { press } from './userActions';

test('performing the activity from a task’s notification marks the task as done', async () => {
  const session = await startServerAndOpenApp();
  const { page, sql } = session;
  const openDay = async () => {
    await press(page, 'Menu');
    await press(page, /^Scheduler/);
    await press(page, 'Week');
    await page.getByRole('radio', { name: 'Day' }).click();
  };
  const stored = async () =>
    (await sql("SELECT sv_id, taskStatusId FROM calendars WHERE name = 'Weigh three'"))[0];

  await signIn(session);
  await waitForSync(session);
  await openDay();
  await press(page, 'Create an Event');
  await page.getByLabel('Title').fill('Weigh three');
  await press(page, /Add Activity/);
  await page.getByRole('radio', { name: 'Weight Measurement' }).click();
  for (const at of [0, 1, 2]) await page.getByRole('checkbox').nth(at).click();
  await press(page, 'Continue');
  await press(page, 'Create');
  await page.getByText('Event added successfully').waitFor();
  await page.getByRole('button', { name: /^Weigh three, / }).waitFor();

  // Waits until the server has received the task, because only then the server creates the
  // notification.
  await page.reload();
  await waitUntil(async () => Number((await stored())?.sv_id) > 0);
  await waitForSync(session);
  await page.getByRole('tab', { name: /Notification/ }).click();
  await page.getByText('Reminder for "Weigh three"').click();
  await page.getByLabel('Avg. Weight').first().fill('900');
  await press(page, 'Perform Activity');
  await waitUntil(async () => (await stored())?.taskStatusId === 3);

  await openDay();
  await press(page, /^Weigh three, /);
  await page.getByRole('heading', { name: 'Weigh three' }).waitFor();
  expect(await page.getByRole('button', { name: 'Mark as Done' }).count()).toBe(0);
});
