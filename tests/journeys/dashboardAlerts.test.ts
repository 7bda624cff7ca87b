import { signIn, startServerAndOpenApp, waitForSync, waitUntil } from './browser';

test('performing an alert’s activity removes the alert; a group of alerts selects all of its animals', async () => {
  const session = await startServerAndOpenApp();
  const { page, backend, sql } = session;
  const press = (name: string | RegExp) =>
    page.getByRole('button', { name, exact: true }).filter({ visible: true }).first().click();
  const count = async (name: string) => {
    const card = page.getByRole('button', { name: new RegExp(`^\\d+ ${name}`) });
    return Number.parseInt(await card.innerText(), 10);
  };
  await signIn(session);
  await waitForSync(session);

  const alert = page.getByRole('button', { name: /^Perform: .*Weight Measurement/ }).first();
  const label = (await alert.getAttribute('aria-label')) ?? '';
  const tag = label.slice('Perform: '.length, label.indexOf(','));
  const alertCount = await count('Measure Weight');
  await alert.click();
  await page.getByText(tag, { exact: true }).filter({ visible: true }).waitFor();
  await page.getByLabel('Current Weight').fill('333');
  await press('Perform Activity');

  // After the activity is saved, its alert disappears, and the app sends the activity without a
  // manual sync.
  await page.getByText(/Weight Measurement Activity has been performed/).waitFor();
  await waitUntil(async () => (await page.getByRole('button', { name: label }).count()) === 0);
  await waitUntil(async () => (await count('Measure Weight')) === alertCount - 1);
  await waitUntil(() => backend.requests().some(({ path }) => /weight/i.test(path)));

  await press(/^\d+ Measure Weight/);
  await page.getByText(`${alertCount - 1} Animals Selected`).waitFor();
  await press('Continue');
  await page.getByLabel('Avg. Weight').fill('350');
  await press('Perform Activity');
  await page.getByRole('heading', { name: 'Activity Tracker' }).waitFor();
  await waitUntil(async () => {
    const [row] = await sql('SELECT count(*) AS n FROM animal WHERE weight = 350');
    return row?.n === alertCount - 1;
  });
});
