import { signIn, startServerAndOpenApp, waitForSync, waitUntil } from './browser';

test('signed in, synced, around the tabs, reloaded, offline and back, signed out', async () => {
  const visit = await startServerAndOpenApp();
  const { page, backend, sql } = visit;
  const tab = (name: string) => page.getByRole('tab', { name });
  const animals = async () => Number((await sql('SELECT count(*) AS n FROM animal'))[0]?.n);
  const syncs = () =>
    backend.requests().filter(({ path }) => path === '/common/offline-sync-check').length;

  await signIn(visit);
  await tab('Dashboard').waitFor();
  await waitUntil(async () => (await animals()) > 100);

  for (const [name, title] of [
    ['Cattle', /^Cattle \(/],
    ['Activities', 'Activities'],
    ['History', 'History'],
    ['Dashboard', 'Green Valley Dairy'],
  ] as const) {
    await tab(name).click();
    const heading = page.getByRole('heading', { name: title });
    await heading.filter({ visible: true }).waitFor();
  }

  // A sign-in screen that flashes by would be caught by its words.
  await page.addInitScript(() => {
    new MutationObserver(() => {
      if (document.body?.textContent.includes('Welcome')) Object.assign(window, { flashed: true });
    }).observe(document, { childList: true, subtree: true });
  });
  await page.reload();
  await tab('Dashboard').waitFor();
  expect(await page.evaluate(() => 'flashed' in window)).toBe(false);

  await waitUntil(() => syncs() > 0);
  await page.context().setOffline(true);
  await page.getByText(/^We can't reach our network/).waitFor();
  const before = syncs();
  await tab('Cattle').click();
  await page.getByRole('checkbox').filter({ visible: true }).first().click();
  const none = page.getByRole('button', { name: 'Deselect All' });
  const place = await none.boundingBox();
  await page.context().setOffline(false);
  await page.getByText('Your internet connection has been restored').waitFor();
  // A thumb may be on its way to it.
  expect(await none.boundingBox()).toEqual(place);
  await none.click();
  await waitUntil(() => syncs() > before);

  await waitForSync(visit);
  await page.getByRole('button', { name: 'Menu' }).filter({ visible: true }).click();
  await page.getByRole('button', { name: 'Sign Out' }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await page.getByLabel('Email').waitFor();
  expect(await animals()).toBe(0);
});
