import { signIn, startServerAndOpenApp, waitForSync, waitUntil } from './browser';

test('sign in, sync, switch tabs, reload, go offline and online, sign out', async () => {
  const session = await startServerAndOpenApp();
  const { page, backend, sql } = session;
  const tab = (name: string) => page.getByRole('tab', { name });
  const animals = async () => Number((await sql('SELECT count(*) AS n FROM animal'))[0]?.n);
  const syncs = () =>
    backend.requests().filter(({ path }) => path === '/common/offline-sync-check').length;

  await signIn(session);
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

  // Detects whether the sign-in screen appears for a moment after the reload.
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
  const syncsBefore = syncs();
  await tab('Cattle').click();
  await page.getByRole('checkbox').filter({ visible: true }).first().click();
  const deselectButton = page.getByRole('button', { name: 'Deselect All' });
  const position = await deselectButton.boundingBox();
  await page.context().setOffline(false);
  await page.getByText('Your internet connection has been restored').waitFor();
  // The banner about the restored connection must not move this button, because the user may be
  // about to tap the button.
  expect(await deselectButton.boundingBox()).toEqual(position);
  await deselectButton.click();
  await waitUntil(() => syncs() > syncsBefore);

  await waitForSync(session);
  await page.getByRole('button', { name: 'Menu' }).filter({ visible: true }).click();
  await page.getByRole('button', { name: 'Sign Out' }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await page.getByLabel('Email').waitFor();
  expect(await animals()).toBe(0);
});
