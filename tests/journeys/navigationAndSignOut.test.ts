import {
  type BrowserSession,
  signIn,
  startServerAndOpenApp,
  waitForSync,
  waitUntil,
} from './browser';
import { findHeading } from './userActions';

interface AppGlobal {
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

const dispatch = ({ page }: BrowserSession, type: string, payload: unknown) =>
  page.evaluate((action) => (globalThis as never as AppGlobal).ranch.store.dispatch(action), {
    type,
    payload,
  });

/** Starts the app, signs in and waits for the first sync. */
async function signInAndSync(): Promise<BrowserSession> {
  const session = await startServerAndOpenApp();
  await signIn(session);
  await tab(session, 'Dashboard').waitFor();
  await waitForSync(session);
  return session;
}

test('navigation works by tabs, menu, browser buttons, keyboard and push notifications', async () => {
  const session = await signInAndSync();
  const { page, backend } = session;

  await button(session, 'View all').click();
  await findHeading(page, 'History').waitFor();
  await button(session, 'Back').click();
  await findHeading(page, 'Green Valley Dairy').waitFor();

  // While the user selects animals for an activity, the app must ask before it opens another tab,
  // because opening the tab resets the animal filters of the activity.
  await dispatch(session, 'ASSERT_FILTERS', { ACTIVITY_TABLE_NAME: 'weaningActivity', SEX: [2] });
  await tab(session, 'Cattle').click();
  await page.getByText('Are you sure you want to leave?').waitFor();
  await button(session, 'Cancel').click();
  await findHeading(page, 'Green Valley Dairy').waitFor();
  const filters = () =>
    page.evaluate(
      () => (globalThis as never as AppGlobal).ranch.store.getState().animal.animalFilters,
    );
  expect(await filters()).toMatchObject({ ACTIVITY_TABLE_NAME: 'weaningActivity', SEX: [2] });
  await tab(session, 'Cattle').click();
  await button(session, 'Confirm').click();
  await findHeading(page, 'Cattle').waitFor();
  expect(await filters()).toMatchObject({ ACTIVITY_TABLE_NAME: null, SEX: null, STATUS: [1] });

  await dispatch(session, 'GET_NOTIFICATION_SUCCESS', { totalUnread: 4 });
  await tab(session, 'Notification 4').waitFor();
  await dispatch(session, 'GET_PERFORM_ACTIVITY_SUCCESS', 'Saved for 7 animals');
  await page.getByRole('alert').getByText('Saved for 7 animals').waitFor();
  await page.getByText('Saved for 7 animals').waitFor({ state: 'detached' });

  // The closed menu's buttons must not be reachable by keyboard.
  await button(session, 'Menu').focus();
  await page.keyboard.press('Enter');
  await button(session, 'Locations').waitFor();
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await button(session, 'Menu').click();
  await button(session, 'Locations').click();
  await findHeading(page, 'Locations').waitFor();
  await page.goBack();
  await findHeading(page, 'Management').waitFor();
  await page.goBack();
  await findHeading(page, 'Cattle').waitFor();

  backend.push({
    email: 'owner@example.com',
    title: 'Report ready',
    body: 'Your cattle report can be downloaded',
    data: { navigationRoute: 'ReportsInventory', notificationParams: { reportName: 'Herd' } },
  });
  await page.getByText('Report ready').click();
  await findHeading(page, 'Herd').waitFor();
  const animals = await session.sql(
    'SELECT sv_id AS Id FROM animal WHERE animalTypeId = 3 AND animalStatusId = 1 AND weaningDate IS NULL LIMIT 2',
  );
  backend.push({
    email: 'owner@example.com',
    title: 'Weaning is due',
    body: 'For 2 animals',
    data: { notificationTypeId: 7, activityTypeId: 9, dataList: JSON.stringify(animals) },
  });
  await page.getByText('Weaning is due').click();
  await findHeading(page, 'Weaning').waitFor();
  backend.push({
    email: 'owner@example.com',
    title: 'Odd',
    body: 'Names a screen that nobody knows',
    data: { navigationRoute: 'NoSuchScreen' },
  });
  await page.getByText('Odd').click();
  await findHeading(page, 'Weaning').waitFor();
});

/** Returns whether the browser's local storage or file storage (OPFS) contains the text. */
const isStored = ({ page }: BrowserSession, text: string) =>
  page.evaluate(async (searchText) => {
    if (JSON.stringify(localStorage).includes(searchText)) return true;
    const folders = [await navigator.storage.getDirectory()];
    for (const folder of folders) {
      for await (const entry of folder.values()) {
        if (entry.kind === 'directory') folders.push(entry);
        else if ((await (await entry.getFile()).text()).includes(searchText)) return true;
      }
    }
    return false;
  }, text);

test('signing out warns about unsent records, is blocked during a sync, and deletes all data', async () => {
  const session = await signInAndSync();
  const { page, sql } = session;
  const warning = page.getByText('You have unsynced data');
  const openQuestion = async () => {
    await button(session, 'Sign Out').click();
    await page.getByText('Are you sure you want to sign out?').waitFor();
  };
  await button(session, 'Menu').click();

  await dispatch(session, 'SYNC_LOADER_SUCCESS', true);
  await button(session, 'Sign Out').click();
  await page.getByText('Please do not attempt to sign out as syncing is in progress').waitFor();
  await dispatch(session, 'SYNC_LOADER_SUCCESS', false);

  await openQuestion();
  await waitUntil(() => button(session, 'Confirm').isEnabled());
  expect(await warning.count()).toBe(0);
  // The Escape key closes the sign-out dialog, but not the menu behind the dialog.
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  expect(await button(session, 'Locations').count()).toBe(1);
  await openQuestion();
  // If a sync starts while the sign-out dialog is open, the app must refuse to sign out.
  await dispatch(session, 'SYNC_LOADER_SUCCESS', true);
  await button(session, 'Confirm').click();
  await page.getByText('Please do not attempt to sign out as syncing is in progress').waitFor();
  await dispatch(session, 'SYNC_LOADER_SUCCESS', false);

  await sql(
    'UPDATE weaningActivity SET sv_id = 0 WHERE id = (SELECT min(id) FROM weaningActivity)',
  );
  await openQuestion();
  await warning.waitFor();
  await button(session, 'Cancel').click();

  await sql('UPDATE weaningActivity SET sv_id = 1 WHERE sv_id = 0');
  await sql('ALTER TABLE weaningActivity RENAME TO unreadable');
  await openQuestion();
  await warning.waitFor();
  await sql('ALTER TABLE unreadable RENAME TO weaningActivity');

  await sql("UPDATE animal SET notes = 'Kicks when milked' WHERE sv_id = 1");
  expect(await isStored(session, 'Kicks when milked')).toBe(true);
  await button(session, 'Confirm').click();
  await page.getByLabel('Email').waitFor();
  expect(await sql('SELECT id FROM animal LIMIT 1')).toEqual([]);
  for (const text of ['Kicks when milked', 'owner@example.com']) {
    expect([text, await isStored(session, text)]).toEqual([text, false]);
  }
  expect(session.backend.requests().some(({ path }) => path === '/account/logout')).toBe(true);
});
