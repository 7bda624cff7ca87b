import { openApp, signIn, startServerAndOpenApp, waitForSync, waitUntil } from './browser';
import { press } from './userActions';

/** Signs in as the owner and opens a screen from the menu. */
async function openFromMenu(entry: string) {
  const session = await startServerAndOpenApp();
  await signIn(session);
  await waitForSync(session);
  await press(session.page, 'Menu');
  await press(session.page, entry);
  return session;
}

test('a worker is invited, signs in from the email, sees only permitted screens, and is deleted', async () => {
  const { page, backend } = await openFromMenu('Workers');
  const mails = () => backend.mails().filter(({ to }) => to === 'bo@example.com');
  await press(page, 'Add Worker');
  await page.getByLabel('Full Name').fill('Bo Hall');
  await page.getByLabel('Email').filter({ visible: true }).fill('bo@example.com');
  await press(page, 'Add');
  await page.getByText(/An email has been sent/).waitFor();
  expect(mails()).toHaveLength(1);
  await press(page, /Bo Hall/);
  await press(page, 'Resend Invite');
  await page.getByText('Invite Resent Successfully').waitFor();
  expect(mails()).toHaveLength(2);
  await press(page, 'Edit');
  await page.getByLabel('Full Name').filter({ visible: true }).fill('Bob Hall');
  await press(page, 'Update');
  await page.getByText('Worker updated successfully').waitFor();
  await page.getByRole('button', { name: /Bob Hall.*Invited/ }).waitFor();

  const { pathname, search } = new URL(mails().at(-1)?.link ?? '');
  const worker = await openApp(backend, { path: pathname + search });
  const bob = worker.page;
  await bob.getByLabel('Password', { exact: true }).fill('green-hill');
  await bob.keyboard.press('Enter');
  await press(bob, 'Skip');
  await waitForSync(worker);
  await press(bob, 'Menu');
  await bob.getByRole('button', { name: 'Finances' }).waitFor();
  for (const entry of ['Workers', 'Reports', 'Contact Us', /Configuration/]) {
    expect(await bob.getByRole('button', { name: entry }).count()).toBe(0);
  }
  for (const navigationRoute of ['UserManagement', 'ReportsInventory']) {
    const title = `See ${navigationRoute}`;
    backend.push({ email: 'bo@example.com', title, body: '', data: { navigationRoute } });
    await bob.getByText(title).click();
    await bob.getByText('Permission denied').filter({ visible: true }).waitFor();
    await bob.goBack();
  }

  await press(page, /Bob Hall/);
  await press(page, 'Delete Worker');
  await press(page, 'Confirm');
  await page.getByText('Worker Deleted Successfully').waitFor();
  await page.getByText('Workers (2)').waitFor();

  // The owner has deleted the worker, so the worker's next request fails. The app on the worker's
  // device then signs out and deletes the ranch's data.
  const dialogMessage = bob.waitForEvent('dialog').then(async (dialog) => {
    const message = dialog.message();
    await dialog.accept();
    return message;
  });
  await press(bob, 'Groups');
  expect(await dialogMessage).toContain('Session Expired');
  await bob.getByRole('heading', { name: 'Your ranch on your phone!' }).waitFor();
  await waitUntil(async () => (await worker.sql('SELECT id FROM animal LIMIT 1')).length === 0);
});

test('groups are added, renamed and deleted; a group with animals can’t be deleted', async () => {
  const { page } = await openFromMenu('Groups');
  const field = page.getByLabel('Group Name').filter({ visible: true });
  await press(page, 'Add New Group');
  for (const name of ['East', 'West']) {
    await field.fill(name);
    await press(page, 'Add');
    await page.getByText('Do you want to add another group?').waitFor();
    await press(page, name === 'East' ? 'Confirm' : 'Back to Groups');
  }
  await press(page, /^West/);
  await press(page, 'Edit');
  await field.fill('East ');
  await press(page, 'Update');
  await page.getByText('Group already exists with same name').waitFor();
  await field.fill('Creek');
  await press(page, 'Update');
  await page.getByText('Group updated successfully').waitFor();
  await press(page, /^Creek/);
  await press(page, 'Delete Group');
  await press(page, 'Confirm');
  await page.getByText('Group deleted successfully').waitFor();
  await press(page, /^East/);
  await page.getByRole('heading', { name: '0 Animals' }).waitFor();
  await page.goBack();
  expect(await page.getByRole('button', { name: /^Creek/ }).count()).toBe(0);

  await page
    .getByRole('button', { name: /[1-9]\d* Animals?$/ })
    .first()
    .click();
  await press(page, 'Delete Group');
  await press(page, 'Confirm');
  await page.getByText(/Cannot delete group, there are \d+ animal/).waitFor();
  // Opens an animal. The label of an animal's card begins with the ear tag, such as "M014".
  await page
    .getByRole('button', { name: /^[A-Z]+\d{3,}/ })
    .filter({ visible: true })
    .first()
    .click();
  await page.getByRole('tab', { name: 'Timeline' }).waitFor();
});
