import {
  createApiClient,
  createSignedInClient as signInElsewhere,
} from '../../backend/apiClientForTests';
import { type BrowserSession, signIn, startServerAndOpenApp, waitForSync } from './browser';

const dashboard = ({ page }: BrowserSession) => page.getByRole('tab', { name: 'Dashboard' });
const button = ({ page }: BrowserSession, name: string) =>
  page.getByRole('button', { name, exact: true });

/** Finds a visible field. Screens below the current one stay in the page but are hidden. */
const field = ({ page }: BrowserSession, label: string) =>
  page.getByLabel(label, { exact: true }).filter({ visible: true });

/** Returns the link of the last email from the server. */
const mailedLink = ({ backend }: BrowserSession) => backend.mails().at(-1)?.link ?? '';

const requestBodies = ({ backend }: BrowserSession, path: string) =>
  backend.requests().flatMap((request) => (request.path === path ? [request.body] : []));

test('a new user signs up after the introduction and stays signed in after a reload', async () => {
  const session = await startServerAndOpenApp();
  const { page } = session;
  await page.getByRole('heading', { name: 'Your ranch on your phone!' }).waitFor();
  await button(session, 'Data Driven Insights!').click();
  await button(session, 'Continue').click();

  await button(session, 'Create New Account').click();
  await button(session, 'Sign Up').click();
  expect(await page.getByText('Required').count()).toBe(4);
  // The first invalid field has the focus, and the Enter key moves the focus to the next field.
  for (const text of ['Ann Lee', 'Green Hill', 'ann@example', 'short']) {
    await page.keyboard.type(text, { delay: 10 });
    await page.keyboard.press('Enter', { delay: 10 });
  }
  await page.getByText('Invalid email').waitFor();
  await page.getByText('Must contain at least 8 characters').waitFor();

  await field(session, 'Email').fill('owner@example.com');
  await field(session, 'Password').fill('green-hill');
  await button(session, 'Sign Up').click();
  await page.getByText('This email address is already registered.').waitFor();
  await button(session, 'Cancel').click();
  expect(await field(session, 'Ranch Name').inputValue()).toBe('Green Hill');

  await field(session, 'Email').fill('ann@example.com');
  session.backend.faults([{ path: '/account/register', delayMs: 800 }]);
  await button(session, 'Sign Up').dblclick();
  await field(session, 'Password').press('Enter');
  await dashboard(session).waitFor();
  // After each failed sign-up, the app sends this request. Only the sign-up at the start of this
  // test may have failed: the double click and the Enter key must not start more sign-ups.
  expect(requestBodies(session, '/account/email-exist')).toHaveLength(1);
  expect(requestBodies(session, '/account/register').at(-1)).toMatchObject({
    fullName: 'Ann Lee',
    ranch: 'Green Hill',
    email: 'ann@example.com',
    languageId: 1,
  });

  // The app must also start if the fonts never load.
  await page.route('**/*.woff2', () => {});
  await page.reload();
  await dashboard(session).waitFor();
});

test('sign-in handles a wrong password, a lost connection and a double click', async () => {
  const session = await startServerAndOpenApp();
  const { page, backend } = session;
  await signIn(session, 'wrong');
  await page.getByRole('alert').getByText('The email address or the password').waitFor();
  expect(await field(session, 'Email').inputValue()).toBe('owner@example.com');

  await field(session, 'Password').fill('demo-ranch-1');
  expect(await page.getByRole('alert').count()).toBe(0);
  await page.context().setOffline(true);
  await button(session, 'Sign In').click();
  await page.getByText('No Internet Connection', { exact: true }).waitFor();

  await page.context().setOffline(false);
  backend.faults([{ path: '/account/login', delayMs: 800 }]);
  const requestsBefore = requestBodies(session, '/account/login').length;
  await button(session, 'Sign In').dblclick();
  await field(session, 'Password').press('Enter');
  await dashboard(session).waitFor();
  expect(requestBodies(session, '/account/login')).toHaveLength(requestsBefore + 1);
});

test('a user who signs up with the address of an account can sign in with it', async () => {
  const session = await startServerAndOpenApp();
  const { page } = session;
  await signIn(session, 'wrong', 'other@example.com');
  await page.getByRole('alert').getByText('The email address or the password').waitFor();
  await button(session, 'Create New Account').click();
  await field(session, 'Full Name').fill('Sam Miller');
  await field(session, 'Ranch Name').fill('Green Hill');
  await field(session, 'Email').fill('owner@example.com');
  await field(session, 'Password').fill('green-hill');
  await button(session, 'Sign Up').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Sign In' }).click();
  await button(session, 'Forgot Password').waitFor();
  // The form contains the new address, but not the password of the other one.
  await field(session, 'Password').pressSequentially('demo-ranch-1');
  await button(session, 'Sign In').click();
  await dashboard(session).waitFor();
});

test('the link for a forgotten password works once', async () => {
  const session = await startServerAndOpenApp();
  const { page } = session;
  await button(session, 'Skip').click();
  await field(session, 'Email').fill('owner@example.com');
  await button(session, 'Forgot Password').click();
  await field(session, 'Email').fill('nobody@example.com');
  await button(session, 'Submit').click();
  await page.getByText('There is no account with this email address.').waitFor();
  await field(session, 'Email').fill(' owner@example.com ');
  await page.keyboard.press('Enter');
  await page.getByText('An email has been sent to you').waitFor();
  await button(session, 'Back to Login').click();
  await button(session, 'Forgot Password').waitFor();
  expect(await field(session, 'Email').inputValue()).toBe('owner@example.com');

  const choosePassword = async (password: string, confirmation = password) => {
    await page.goto(mailedLink(session));
    await field(session, 'Password').fill(password);
    await field(session, 'Confirm Password').fill(confirmation);
    await button(session, 'Submit').click();
  };
  await choosePassword('green-hill', 'green-hall');
  await page.getByText('Does not match').waitFor();
  await field(session, 'Password').fill('green-hall');
  expect(await page.getByText('Does not match').count()).toBe(0);
  await button(session, 'Submit').click();
  await page.getByRole('heading', { name: 'Password Changed!' }).waitFor();

  await choosePassword('another-one');
  await page.getByText('The reset password link has already been used.').waitFor();
  await button(session, 'Back to Login').click();
  await field(session, 'Email').fill('owner@example.com');
  await field(session, 'Password').fill('green-hall');
  await button(session, 'Sign In').click();
  await dashboard(session).waitFor();
});

test('a link from an email asks a signed-in user to sign out first', async () => {
  const session = await startServerAndOpenApp();
  const { page } = session;
  await signIn(session);
  await waitForSync(session);
  const { post } = createApiClient(session.backend.apiUrl);
  await post('/account/forget-password/apps-flyer-v2', { email: 'maria@example.com' });

  const openLink = async (answer: 'accept' | 'dismiss') => {
    const dialogEvent = page.waitForEvent('dialog');
    const navigation = page.goto(mailedLink(session));
    const dialog = await dialogEvent;
    expect(dialog.message()).toContain('signed in as owner@example.com');
    await dialog[answer]();
    await navigation;
  };
  await openLink('dismiss');
  await dashboard(session).waitFor();
  await openLink('accept');
  await field(session, 'Confirm Password').waitFor();
});

test('an invited worker sets a password and is signed in', async () => {
  const session = await startServerAndOpenApp();
  const { page, backend } = session;
  const post = (path: string, data: object, token = '') =>
    page.request
      .post(backend.apiUrl + path, { data, headers: { Authorization: `Bearer ${token}` } })
      .then((answer) => answer.json());
  const owner = { email: 'owner@example.com', password: 'demo-ranch-1' };
  const { token } = (await post('/account/login', owner)).result;
  const worker = { fullName: 'Bo Hall', email: 'bo+ranch@example.com', role: 2, languageId: 1 };
  await post('/account/add/worker/apps-flyer-v2', worker, token);

  await page.goto(mailedLink(session));
  // The invited email address is shown but can't be changed.
  const email = page.getByRole('textbox', { name: 'Email' });
  await email.waitFor();
  expect([await email.inputValue(), await email.isEditable()]).toEqual([worker.email, false]);
  await field(session, 'Password').fill('green-hill');
  await page.keyboard.press('Enter');
  await dashboard(session).waitFor();
});

test('a new user signs in with Google and adds a ranch; a cancelled sign-in changes nothing', async () => {
  const session = await startServerAndOpenApp();
  const { page } = session;
  await button(session, 'Skip').click();
  page.once('dialog', (dialog) => dialog.dismiss());
  await button(session, 'Sign in with Apple').click();
  await button(session, 'Sign In').waitFor();
  expect(requestBodies(session, '/account/social-login')).toEqual([]);
  page.once('dialog', (dialog) => dialog.accept('ann@example.com'));
  await button(session, 'Sign in with Google').click();
  // A new user must enter the name of the ranch.
  await field(session, 'Ranch Name').fill('Green Hill');
  await page.keyboard.press('Enter');
  // The app then shows the form for the ranch's first animal.
  await field(session, 'Ear Tag').fill('A1');
  await page.getByRole('radio', { name: 'Bull', exact: true }).click();
  await page.getByRole('button', { name: /^Breed,/ }).click();
  await page.getByRole('radio', { name: 'Angus', exact: true }).click();
  await page.getByRole('button', { name: /^Location,/ }).click();
  await button(session, 'Add New Location').click();
  await field(session, 'Location Name').fill('Creek Meadow');
  await button(session, 'Add').click();
  await page.getByText('Creek Meadow').waitFor();
  await button(session, 'Save').click();
  await dashboard(session).waitFor();
  await page.reload();
  await dashboard(session).waitFor();
  expect(requestBodies(session, '/account/social-login')).toMatchObject([
    { languageId: 1, provider: 'google' },
  ]);
});

test('signing in as another user asks before it deletes unsent records', async () => {
  const session = await startServerAndOpenApp();
  const { page, sql } = session;
  await signIn(session);
  await waitForSync(session);
  // The password is changed on another device, which ends this session while a calf is still
  // unsent.
  await sql("INSERT INTO animal (id, sv_id, visualId) VALUES ('calf', 0, 'C1')");
  const otherClient = await signInElsewhere(session.backend);
  await otherClient.post('/account/changePassword', { password: 'green-hill' });
  page.once('dialog', (expired) => expired.accept());
  await button(session, 'Sync Now').click();
  await button(session, 'Sign In').waitFor();
  const calves = () => sql("SELECT visualId FROM animal WHERE id = 'calf'");

  const signInAsWorker = async () => {
    await field(session, 'Email').fill('maria@example.com');
    await field(session, 'Password').fill('demo-ranch-1');
    await button(session, 'Sign In').click();
    await page.getByText('records of Sam Miller that were not sent yet').waitFor();
  };
  await signInAsWorker();
  await button(session, 'Cancel').click();
  await button(session, 'Sign In').waitFor();
  expect(await calves()).toHaveLength(1);

  await signInAsWorker();
  await button(session, 'Continue').click();
  await dashboard(session).waitFor();
  expect(await calves()).toEqual([]);
});

test('a link from an email that opens in a second tab continues when the first tab is closed', async () => {
  const first = await startServerAndOpenApp();
  await button(first, 'Skip').click();
  await button(first, 'Forgot Password').click();
  await field(first, 'Email').fill('owner@example.com');
  await first.page.keyboard.press('Enter');
  await first.page.getByText('An email has been sent to you').waitFor();

  const second = { ...first, page: await first.page.context().newPage() };
  await second.page.goto(mailedLink(first));
  await second.page.getByText('Ranch Records is open in another tab').waitFor();
  await first.page.close();
  await field(second, 'Confirm Password').waitFor();
});
