import { signIn, startServerAndOpenApp, waitForSync, waitUntil } from './browser';

test('a start that can’t read something once is tried again: still signed in, with all unsent work', async () => {
  const visit = await startServerAndOpenApp();
  const { page, sql } = visit;
  const dashboard = page.getByRole('tab', { name: 'Dashboard' });
  await signIn(visit);
  await waitForSync(visit);
  await page.context().setOffline(true);
  await sql("INSERT INTO animal (id, sv_id, visualId) VALUES ('calf', 0, 'C1')");
  await page.context().setOffline(false);

  // A browser that has much to do refuses the first to ask.
  await page.addInitScript(() => {
    const { refused } = sessionStorage;
    const failure = new DOMException('Try again later');
    const refuse = () => {
      throw failure;
    };
    function once<On extends object>(on: On, name: keyof On, what: string, instead: () => unknown) {
      const usual = on[name] as (...given: unknown[]) => unknown;
      const refusing = function (this: unknown, ...given: unknown[]) {
        if (!String(given[0]).includes(what)) return usual.apply(this, given);
        on[name] = usual as never;
        return instead();
      };
      on[name] = refusing as never;
    }
    if (refused === 'tokens') once(IDBObjectStore.prototype, 'get', 'token', refuse);
    if (refused === 'settings') once(Storage.prototype, 'getItem', 'root', refuse);
    if (refused === 'database') {
      once(LockManager.prototype, 'request', 'database', () => Promise.reject(failure));
    }
  });
  for (const refused of ['tokens', 'settings', 'database']) {
    await page.evaluate((what) => sessionStorage.setItem('refused', what), refused);
    await page.reload();
    await page.getByRole('button', { name: 'Try again' }).click();
    await dashboard.waitFor();
    expect(await sql("SELECT visualId FROM animal WHERE id = 'calf'")).toHaveLength(1);
  }
});

test('a page whose screens are no longer served fetches the new version', async () => {
  const visit = await startServerAndOpenApp();
  const { page } = visit;
  const old = /\/AddAnimalScreen-/;
  await page.route(old, (route) => route.fulfill({ status: 404 }));
  await signIn(visit);
  await waitForSync(visit);
  await page.evaluate(() =>
    (globalThis as never as { ranch: { open(screen: string): void } }).ranch.open('AddAnimal'),
  );
  await page.getByText('This screen could not be fetched').waitFor();
  await page.unroute(old);
  await page.addInitScript(() => {
    StorageManager.prototype.persist = async () => Boolean(Object.assign(window, { kept: true }));
  });
  await page.getByRole('button', { name: 'Reload' }).click();
  await page.getByRole('tab', { name: 'Dashboard' }).waitFor();
  // The browser is asked never to throw the ranch away.
  await waitUntil(() => page.evaluate(() => 'kept' in window));
});

test('a second tab takes nothing from whoever is signed in in the first', async () => {
  const visit = await startServerAndOpenApp();
  const { page } = visit;
  await signIn(visit);
  await waitForSync(visit);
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
