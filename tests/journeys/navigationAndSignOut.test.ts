import {
  type BrowserSession,
  signIn,
  startServerAndOpenApp,
  waitForSync,
  waitUntil,
} from './browser';

interface Inside {
  ranch: {
    store: {
      dispatch(action: object): void;
      getState(): { animal: { animalFilters: Record<string, unknown> } };
    };
  };
}

const tab = ({ page }: BrowserSession, name: string) => page.getByRole('tab', { name });
const button = ({ page }: BrowserSession, name: string) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true });
/** A list counts what it shows beside its name. */
const heading = ({ page }: BrowserSession, name: string) =>
  page
    .getByRole('heading', { name: new RegExp(`^${name}( \\(\\d+\\))?$`) })
    .filter({ visible: true });

const dispatch = ({ page }: BrowserSession, type: string, payload: unknown) =>
  page.evaluate((action) => (globalThis as never as Inside).ranch.store.dispatch(action), {
    type,
    payload,
  });

/** Signed in, and the first sync is over. */
async function enter(): Promise<BrowserSession> {
  const visit = await startServerAndOpenApp();
  await signIn(visit);
  await tab(visit, 'Dashboard').waitFor();
  await waitForSync(visit);
  return visit;
}

test('moving around: by tabs, the menu, the browser’s buttons, the keyboard and a push', async () => {
  const visit = await enter();
  const { page, backend } = visit;

  // A wrong tap must not lose the animals that were chosen for an activity.
  await dispatch(visit, 'ASSERT_FILTERS', { ACTIVITY_TABLE_NAME: 'weaningActivity', SEX: [2] });
  await tab(visit, 'Cattle').click();
  await page.getByText('Are you sure you want to leave?').waitFor();
  await button(visit, 'Cancel').click();
  await heading(visit, 'Green Valley Dairy').waitFor();
  const filters = () =>
    page.evaluate(
      () => (globalThis as never as Inside).ranch.store.getState().animal.animalFilters,
    );
  expect(await filters()).toMatchObject({ ACTIVITY_TABLE_NAME: 'weaningActivity', SEX: [2] });
  await tab(visit, 'Cattle').click();
  await button(visit, 'Confirm').click();
  await heading(visit, 'Cattle').waitFor();
  expect(await filters()).toMatchObject({ ACTIVITY_TABLE_NAME: null, SEX: null, STATUS: [1] });

  await dispatch(visit, 'GET_NOTIFICATION_SUCCESS', { totalUnread: 4 });
  await tab(visit, 'Notification 4').waitFor();
  await dispatch(visit, 'GET_PERFORM_ACTIVITY_SUCCESS', 'Saved for 7 animals');
  await page.getByRole('alert').getByText('Saved for 7 animals').waitFor();
  await page.getByText('Saved for 7 animals').waitFor({ state: 'detached' });

  // By keyboard alone: what is out of sight cannot be reached.
  await button(visit, 'Menu').focus();
  await page.keyboard.press('Enter');
  await button(visit, 'Locations').waitFor();
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await button(visit, 'Menu').click();
  await button(visit, 'Locations').click();
  await heading(visit, 'Locations').waitFor();
  await page.goBack();
  await heading(visit, 'Management').waitFor();
  await page.goBack();
  await heading(visit, 'Cattle').waitFor();

  backend.push({
    email: 'owner@example.com',
    title: 'Report ready',
    body: 'Your cattle report can be downloaded',
    data: { navigationRoute: 'ReportsInventory', notificationParams: { reportName: 'Herd' } },
  });
  await page.getByText('Report ready').click();
  await heading(visit, 'Herd').waitFor();
  const animals = await visit.sql('SELECT sv_id AS Id FROM animal ORDER BY sv_id LIMIT 2');
  backend.push({
    email: 'owner@example.com',
    title: 'Weaning is due',
    body: 'For 2 animals',
    data: { notificationTypeId: 7, activityTypeId: 9, dataList: JSON.stringify(animals) },
  });
  await page.getByText('Weaning is due').click();
  await heading(visit, 'Weaning').waitFor();
  backend.push({
    email: 'owner@example.com',
    title: 'Odd',
    body: 'Names a screen that nobody knows',
    data: { navigationRoute: 'NoSuchScreen' },
  });
  await page.getByText('Odd').click();
  await heading(visit, 'Weaning').waitFor();
});

/** Whether a text stands in anything that the browser keeps for the page. */
const isKept = ({ page }: BrowserSession, text: string) =>
  page.evaluate(async (sought) => {
    if (JSON.stringify(localStorage).includes(sought)) return true;
    const folders = [await navigator.storage.getDirectory()];
    for (const folder of folders) {
      for await (const entry of folder.values()) {
        if (entry.kind === 'directory') folders.push(entry);
        else if ((await (await entry.getFile()).text()).includes(sought)) return true;
      }
    }
    return false;
  }, text);

test('signing out never loses records unasked, nor beside a sync', async () => {
  const visit = await enter();
  const { page, sql } = visit;
  const warning = page.getByText('You have unsynced data');
  const open = async () => {
    await button(visit, 'Sign Out').click();
    await page.getByText('Are you sure you want to sign out?').waitFor();
  };
  await button(visit, 'Menu').click();

  await dispatch(visit, 'SYNC_LOADER_SUCCESS', true);
  await button(visit, 'Sign Out').click();
  await page.getByText('Please do not attempt to sign out as syncing is in progress').waitFor();
  await dispatch(visit, 'SYNC_LOADER_SUCCESS', false);

  await open();
  await waitUntil(() => button(visit, 'Confirm').isEnabled());
  expect(await warning.count()).toBe(0);
  // Escape is for the question alone: the menu behind it stays.
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  expect(await button(visit, 'Locations').count()).toBe(1);
  await open();
  // A sync that begins while the question stands.
  await dispatch(visit, 'SYNC_LOADER_SUCCESS', true);
  await button(visit, 'Confirm').click();
  await page.getByText('Please do not attempt to sign out as syncing is in progress').waitFor();
  await dispatch(visit, 'SYNC_LOADER_SUCCESS', false);

  await sql(
    'UPDATE weaningActivity SET sv_id = 0 WHERE id = (SELECT min(id) FROM weaningActivity)',
  );
  await open();
  await warning.waitFor();
  await button(visit, 'Cancel').click();

  await sql('UPDATE weaningActivity SET sv_id = 1 WHERE sv_id = 0');
  await sql('ALTER TABLE weaningActivity RENAME TO unreadable');
  await open();
  await warning.waitFor();
  await sql('ALTER TABLE unreadable RENAME TO weaningActivity');

  await sql("UPDATE animal SET notes = 'Kicks when milked' WHERE sv_id = 1");
  expect(await isKept(visit, 'Kicks when milked')).toBe(true);
  await button(visit, 'Confirm').click();
  await page.getByLabel('Email').waitFor();
  expect(await sql('SELECT id FROM animal LIMIT 1')).toEqual([]);
  for (const trace of ['Kicks when milked', 'owner@example.com']) {
    expect([trace, await isKept(visit, trace)]).toEqual([trace, false]);
  }
  expect(visit.backend.requests().some(({ path }) => path === '/account/logout')).toBe(true);
});
