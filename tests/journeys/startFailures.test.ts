import { signIn, startServerAndOpenApp, waitForSync, waitUntil } from './browser';

test('after a failed start, "Try again" opens the app with the same user and all unsent records', async () => {
  const session = await startServerAndOpenApp();
  const { page, sql } = session;
  const dashboard = page.getByRole('tab', { name: 'Dashboard' });
  await signIn(session);
  await waitForSync(session);
  await page.context().setOffline(true);
  await sql("INSERT INTO animal (id, sv_id, visualId) VALUES ('calf', 0, 'C1')");
  await page.context().setOffline(false);

  // Makes the first access to one of the browser's storages fail after each reload. The test writes
  // the name of this storage into `sessionStorage`.
  await page.addInitScript(() => {
    const { failingStorage } = sessionStorage;
    const failure = new DOMException('Try again later');
    const throwFailure = () => {
      throw failure;
    };
    function replaceOnce<Owner extends object>(
      owner: Owner,
      name: keyof Owner,
      text: string,
      alternative: () => unknown,
    ) {
      const original = owner[name] as (...parameters: unknown[]) => unknown;
      const replacement = function (this: unknown, ...parameters: unknown[]) {
        if (!String(parameters[0]).includes(text)) return original.apply(this, parameters);
        owner[name] = original as never;
        return alternative();
      };
      owner[name] = replacement as never;
    }
    if (failingStorage === 'tokens')
      replaceOnce(IDBObjectStore.prototype, 'get', 'token', throwFailure);
    if (failingStorage === 'settings')
      replaceOnce(Storage.prototype, 'getItem', 'root', throwFailure);
    if (failingStorage === 'database') {
      replaceOnce(LockManager.prototype, 'request', 'database', () => Promise.reject(failure));
    }
  });
  for (const failingStorage of ['tokens', 'settings', 'database']) {
    await page.evaluate((text) => sessionStorage.setItem('failingStorage', text), failingStorage);
    await page.reload();
    await page.getByRole('button', { name: 'Try again' }).click();
    await dashboard.waitFor();
    expect(await sql("SELECT visualId FROM animal WHERE id = 'calf'")).toHaveLength(1);
  }
});

test('the database opens after the very first start was interrupted while it created files', async () => {
  const session = await startServerAndOpenApp({ path: '/privacy.html' });
  const { page, backend } = session;
  await page.evaluate(async () => {
    const root = await navigator.storage.getDirectory();
    const folder = await root.getDirectoryHandle('expo-sqlite', { create: true });
    await folder.getFileHandle('first', { create: true });
  });
  await page.goto(backend.url);
  await signIn(session);
  await waitForSync(session);
});

test('if the server no longer has a screen’s file, "Reload" loads the new version', async () => {
  const session = await startServerAndOpenApp();
  const { page } = session;
  const screenFile = /\/AddOrEditAnimalScreen-/;
  await page.route(screenFile, (route) => route.fulfill({ status: 404 }));
  await signIn(session);
  await waitForSync(session);
  await page.evaluate(() =>
    (globalThis as never as { ranch: { open(screen: string): void } }).ranch.open('AddAnimal'),
  );
  await page.getByText('This screen could not be fetched').waitFor();
  await page.unroute(screenFile);
  await page.addInitScript(() => {
    StorageManager.prototype.persist = async () =>
      Boolean(Object.assign(window, { hasRequestedPersistence: true }));
  });
  await page.getByRole('button', { name: 'Reload' }).click();
  await page.getByRole('tab', { name: 'Dashboard' }).waitFor();
  // The app asks the browser for persistent storage, so that the browser does not delete its data.
  await waitUntil(() => page.evaluate(() => 'hasRequestedPersistence' in window));
});

test('a second tab shows that the app is open elsewhere, and the first tab stays signed in', async () => {
  const session = await startServerAndOpenApp();
  const { page } = session;
  await signIn(session);
  await waitForSync(session);
  const second = await page.context().newPage();
  await second.goto(page.url());
  const inUse = second.getByText('Ranch Records is open in another tab');
  await inUse.waitFor();
  await second.getByRole('button', { name: 'Try again' }).click();
  await inUse.waitFor({ state: 'detached' });
  await inUse.waitFor();
  await second.close();
  await page.reload();
  await page.getByRole('tab', { name: 'Dashboard' }).waitFor();
});
