import { createApiClient, signIn as signInElsewhere } from '../../backend/client';
import { type BrowserSession, signIn, startServerAndOpenApp, waitForSync } from './browser';

const dashboard = ({ page }: BrowserSession) => page.getByRole('tab', { name: 'Dashboard' });
const button = ({ page }: BrowserSession, name: string) =>
  page.getByRole('button', { name, exact: true });

/** The screen below stays in the page, out of sight. */
const field = ({ page }: BrowserSession, label: string) =>
  page.getByLabel(label, { exact: true }).filter({ visible: true });

/** What a real back end would have mailed last. */
const mailedLink = ({ backend }: BrowserSession) => backend.mails().at(-1)?.link ?? '';

const bodies = ({ backend }: BrowserSession, path: string) =>
  backend.requests().flatMap((request) => (request.path === path ? [request.body] : []));

test('a newcomer reads the introduction, signs up and has a ranch; next time they are just there', async () => {
  const visit = await startServerAndOpenApp();
  const { page } = visit;
  await page.getByRole('heading', { name: 'Your ranch on your phone!' }).waitFor();
  await button(visit, 'Data Driven Insights!').click();
  await button(visit, 'Continue').click();

  await button(visit, 'Create New Account').click();
  await button(visit, 'Sign Up').click();
  expect(await page.getByText('Required').count()).toBe(4);
  // The keyboard leads from field to field, beginning with the first that is wrong.
  for (const text of ['Ann Lee', 'Green Hill', 'ann@example', 'short']) {
    await page.keyboard.type(text, { delay: 10 });
    await page.keyboard.press('Enter', { delay: 10 });
  }
  await page.getByText('Invalid email').waitFor();
  await page.getByText('Must contain at least 8 characters').waitFor();

  await field(visit, 'Email').fill('owner@example.com');
  await field(visit, 'Password').fill('green-hill');
  await button(visit, 'Sign Up').click();
  await page.getByText('This email address is already registered.').waitFor();
  await button(visit, 'Cancel').click();
  expect(await field(visit, 'Ranch Name').inputValue()).toBe('Green Hill');

  await field(visit, 'Email').fill('ann@example.com');
  visit.backend.faults([{ path: '/account/register', delayMs: 800 }]);
  await button(visit, 'Sign Up').dblclick();
  await field(visit, 'Password').press('Enter');
  await dashboard(visit).waitFor();
  // Impatience is no refusal: nobody asks whether the address was known.
  expect(bodies(visit, '/account/email-exist')).toHaveLength(1);
  expect(bodies(visit, '/account/register').at(-1)).toMatchObject({
    fullName: 'Ann Lee',
    ranch: 'Green Hill',
    email: 'ann@example.com',
    languageId: 1,
  });

  // On a weak line the letters may never come.
  await page.route('**/*.woff2', () => {});
  await page.reload();
  await dashboard(visit).waitFor();
});

test('a refused, a cut-off and an impatient sign-in', async () => {
  const visit = await startServerAndOpenApp();
  const { page, backend } = visit;
  await signIn(visit, 'wrong');
  await page.getByRole('alert').getByText('The email address or the password').waitFor();
  expect(await field(visit, 'Email').inputValue()).toBe('owner@example.com');

  await field(visit, 'Password').fill('demo-ranch-1');
  expect(await page.getByRole('alert').count()).toBe(0);
  await page.context().setOffline(true);
  await button(visit, 'Sign In').click();
  await page.getByText('No Internet Connection', { exact: true }).waitFor();

  await page.context().setOffline(false);
  backend.faults([{ path: '/account/login', delayMs: 800 }]);
  const before = bodies(visit, '/account/login').length;
  await button(visit, 'Sign In').dblclick();
  await field(visit, 'Password').press('Enter');
  await dashboard(visit).waitFor();
  expect(bodies(visit, '/account/login')).toHaveLength(before + 1);
});

test('a forgotten password is replaced by a mailed link, once', async () => {
  const visit = await startServerAndOpenApp();
  const { page } = visit;
  await button(visit, 'Skip').click();
  await button(visit, 'Forgot Password').click();
  await field(visit, 'Email').fill('nobody@example.com');
  await button(visit, 'Submit').click();
  await page.getByText('There is no account with this email address.').waitFor();
  await field(visit, 'Email').fill(' owner@example.com ');
  await page.keyboard.press('Enter');
  await page.getByText('An email has been sent to you').waitFor();

  const choosePassword = async (password: string, again = password) => {
    await page.goto(mailedLink(visit));
    await field(visit, 'Password').fill(password);
    await field(visit, 'Confirm Password').fill(again);
    await button(visit, 'Submit').click();
  };
  await choosePassword('green-hill', 'green-hall');
  await page.getByText('Does not match').waitFor();
  await field(visit, 'Password').fill('green-hall');
  expect(await page.getByText('Does not match').count()).toBe(0);
  await button(visit, 'Submit').click();
  await page.getByRole('heading', { name: 'Password Changed!' }).waitFor();

  await choosePassword('another-one');
  await page.getByText('The reset password link has already been used.').waitFor();
  await button(visit, 'Back to Sign In').click();
  await field(visit, 'Email').fill('owner@example.com');
  await field(visit, 'Password').fill('green-hall');
  await button(visit, 'Sign In').click();
  await dashboard(visit).waitFor();
});

test('a mailed link that finds somebody signed in says who, and leads on after a sign-out', async () => {
  const visit = await startServerAndOpenApp();
  const { page } = visit;
  await signIn(visit);
  await waitForSync(visit);
  const { post } = createApiClient(visit.backend.apiUrl);
  await post('/account/forget-password/apps-flyer-v2', { email: 'maria@example.com' });

  const openLink = async (answer: 'accept' | 'dismiss') => {
    const asked = page.waitForEvent('dialog');
    const opened = page.goto(mailedLink(visit));
    const dialog = await asked;
    expect(dialog.message()).toContain('signed in as owner@example.com');
    await dialog[answer]();
    await opened;
  };
  await openLink('dismiss');
  await dashboard(visit).waitFor();
  await openLink('accept');
  await field(visit, 'Confirm Password').waitFor();
});

test('a worker takes up an invitation', async () => {
  const visit = await startServerAndOpenApp();
  const { page, backend } = visit;
  const post = (path: string, data: object, token = '') =>
    page.request
      .post(backend.apiUrl + path, { data, headers: { Authorization: `Bearer ${token}` } })
      .then((answer) => answer.json());
  const owner = { email: 'owner@example.com', password: 'demo-ranch-1' };
  const { token } = (await post('/account/login', owner)).result;
  const worker = { fullName: 'Bo Hall', email: 'bo+ranch@example.com', role: 2, languageId: 1 };
  await post('/account/add/worker/apps-flyer-v2', worker, token);

  await page.goto(mailedLink(visit));
  // It is the address that was invited, and there to be read.
  await page.getByRole('group', { name: 'Email' }).getByText('bo+ranch@example.com').waitFor();
  await field(visit, 'Password').fill('green-hill');
  await page.keyboard.press('Enter');
  await dashboard(visit).waitFor();
});

test('Google and Apple vouch for people; those who cancel stay where they were', async () => {
  const visit = await startServerAndOpenApp();
  const { page } = visit;
  await button(visit, 'Skip').click();
  page.once('dialog', (dialog) => dialog.dismiss());
  await button(visit, 'Sign in with Apple').click();
  await button(visit, 'Sign In').waitFor();
  expect(bodies(visit, '/account/social-login')).toEqual([]);
  page.once('dialog', (dialog) => dialog.accept('ann@example.com'));
  await button(visit, 'Sign in with Google').click();
  // Newcomers are asked for their ranch's name once.
  await field(visit, 'Ranch Name').fill('Green Hill');
  await page.keyboard.press('Enter');
  // Then comes the first animal, with all that it needs.
  await field(visit, 'Ear Tag').fill('A1');
  await page.getByRole('radio', { name: 'Bull', exact: true }).click();
  await page.getByRole('button', { name: /^Breed,/ }).click();
  await page.getByRole('radio', { name: 'Angus', exact: true }).click();
  await page.getByRole('button', { name: /^Location,/ }).click();
  await button(visit, 'Add New Location').click();
  await field(visit, 'Location Name').fill('Creek Meadow');
  await button(visit, 'Add').click();
  await page.getByText('Creek Meadow').waitFor();
  await button(visit, 'Save').click();
  await dashboard(visit).waitFor();
  await page.reload();
  await dashboard(visit).waitFor();
  expect(bodies(visit, '/account/social-login')).toMatchObject([
    { languageId: 1, provider: 'google' },
  ]);
});

test('a phone asks before it gives up what another user never sent', async () => {
  const visit = await startServerAndOpenApp();
  const { page, sql } = visit;
  await signIn(visit);
  await waitForSync(visit);
  // A new password ends the session from afar, and a calf still waits to be sent.
  await sql("INSERT INTO animal (id, sv_id, visualId) VALUES ('calf', 0, 'C1')");
  const elsewhere = await signInElsewhere(visit.backend);
  await elsewhere.post('/account/changePassword', { password: 'green-hill' });
  page.once('dialog', (expired) => expired.accept());
  await button(visit, 'Sync Now').click();
  await button(visit, 'Sign In').waitFor();
  const calves = () => sql("SELECT visualId FROM animal WHERE id = 'calf'");

  const signInAsWorker = async () => {
    await field(visit, 'Email').fill('maria@example.com');
    await field(visit, 'Password').fill('demo-ranch-1');
    await button(visit, 'Sign In').click();
    await page.getByText('You have unsynced data').waitFor();
  };
  await signInAsWorker();
  await button(visit, 'Cancel').click();
  await button(visit, 'Sign In').waitFor();
  expect(await calves()).toHaveLength(1);

  await signInAsWorker();
  await button(visit, 'Continue').click();
  await dashboard(visit).waitFor();
  expect(await calves()).toEqual([]);
});

test('a mailed link opened beside another tab leads on as soon as that one is closed', async () => {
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
