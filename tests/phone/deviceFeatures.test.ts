import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { subDays } from 'date-fns/subDays';
import { createSignedInClient, DEMO_OWNER_LOGIN } from '../../backend/apiClientForTests';
import { waitForSync, waitUntil } from '../helpers/waitUntilAndWaitForSync';
import { type Phone, signIn } from './phoneProcess';
import { openAndFillInActivityForm, tapSaveButton } from './recordActivities';
import { openPhone, runOnAndroidAndIos, startTestServer } from './startServersAndPhones';

const open = (phone: Phone, name: string) =>
  phone.evaluate((screen) => {
    const { ranch } = globalThis as never as { ranch: { open(name: string): void } };
    ranch.open(screen);
  }, name);

test('pictures, downloads, location and the locked secure store work on both phones', () =>
  runOnAndroidAndIos(async (os) => {
    const backend = await startTestServer();
    const first = openPhone(backend, { os });
    await signIn(first);
    await waitForSync({ page: first });

    await open(first, 'ContactUs');
    await first.type('Notes', 'The gate is broken:\nit stays open');
    expect(await first.readScreen()).toContain(String.raw`broken:\nit stays open`);
    await first.tap('Image Upload');
    await first.tap('Library');
    if (os === 'android') {
      await first.tap('Image Upload');
      await first.back();
    }
    // The notes have two lines. Below them are the photo and the icon of a button.
    const notesAndPhoto = />broken:<\/span><\/p><p .*>open<\/span><\/p>.*<img .*src="file:.*<path /;
    await waitUntil(async () => notesAndPhoto.test(await first.drawScreen()));
    await first.tap('Send');
    await first.waitForText('Feedback form has been submitted successfully');
    const form = backend.requests().find(({ path }) => path === '/FeedbackForm/save');
    expect(Number(form?.headers['content-length'])).toBeGreaterThan(1_000_000);

    await open(first, 'Reports');
    await first.tap('Pedigree');
    await first.tap('Download Excel Report');
    await first.waitForText('Reports downloaded successfully');
    const folder = os === 'ios' ? 'documents/Reports' : 'storage/emulated/0/Download';
    expect(existsSync(join(first.setup.folder, folder, 'Pedigree.xlsx'))).toBe(true);
    expect(first.log()).toContain(`→ ${os === 'ios' ? 'shows' : 'notification:'} Pedigree.xlsx`);

    await first.changeState({ position: [-104, 39] });
    for (let visit = 0; visit < 2; visit++) {
      await open(first, 'AddNewPasture');
      await waitUntil(async () => (await first.propsOf('MLRNCamera')).includes('[-104,39]'));
      await open(first, 'Reports');
    }

    await first.end();
    const copies = join(first.setup.folder, 'cache/ImageManipulator');
    expect(existsSync(copies)).toBe(true);
    const settings = { ENVIRONMENT: 'prod', SENTRY_DSN: 'https://key@reports.example/7' };
    const phone = openPhone(backend, { ...first.setup, unlocked: false, settings });
    await phone.waitForText("Your ranch's records can't be opened");
    expect(existsSync(copies)).toBe(false);
    await waitUntil(() =>
      /→ reports .*(User interaction is not|Could not decrypt)/s.test(phone.log()),
    );
    await phone.setInBackground(true);
    await phone.changeState({ unlocked: true });
    await phone.setInBackground(false);
    await phone.waitForText('Green Valley Dairy');
    expect(backend.requests().flatMap(({ problems }) => problems)).toEqual([]);
  }));

test('a new phone gets push notifications, which can start the app on a locked iPhone', () =>
  runOnAndroidAndIos(async (os) => {
    const backend = await startTestServer();
    const first = openPhone(backend, { os, settings: { ONE_SIGNAL_API_KEY: 'key' } });
    await signIn(first);
    await waitForSync({ page: first });
    await first.changeState({ pushId: 'phone 1' });
    await first.tap('Sync Now');
    await waitUntil(() =>
      backend.requests().some(({ path }) => path === '/account/add-device-detail'),
    );
    await first.end();

    const tappedPush = { navigationRoute: 'MyProfile' };
    const unlocked = os === 'ios' ? 'earlier' : true;
    const phone = openPhone(backend, { ...first.setup, unlocked, tappedPush });
    await phone.waitForText('My Profile');
  }));

test('after the phone was locked, the first download continues, the next sync starts, and the dashboard shows the new day', () =>
  runOnAndroidAndIos(async (os) => {
    const backend = await startTestServer();
    const path = '/finance/report';
    backend.faults([{ path, times: 1, delayMs: 1000, drop: 'answer' }]);
    const phone = openPhone(backend, { os });
    await signIn(phone);
    await waitUntil(() => backend.requests().some((request) => request.path === path));
    await phone.sleep(600_000);
    await waitForSync({ page: phone });
    const syncs = () =>
      backend.requests().filter((request) => request.path === '/common/offline-sync-check');
    const before = syncs().length;
    await waitUntil(async () => {
      await phone.sleep(600_000);
      return syncs().length > before;
    });
    await waitForSync({ page: phone });

    await phone.setOnline(false);
    await phone.sleep(7 * 86_400_000);
    await waitUntil(async () => /"[78] days ago by/.test(await phone.readScreen()), 10_000);
    const isDashboardOfToday = () => {
      const { ranch } = globalThis as never as {
        ranch: { store: { getState(): { dashboard: { readOf: string } } } };
      };
      return Number(ranch.store.getState().dashboard.readOf.slice(8, 10)) === new Date().getDate();
    };
    await waitUntil(() => phone.evaluate(isDashboardOfToday, null), 10_000);
  }));

test('a quick swipe in the calendar shows the previous week', () =>
  runOnAndroidAndIos(async (os) => {
    const phone = openPhone(await startTestServer(), { os });
    await signIn(phone);
    await waitForSync({ page: phone });
    await open(phone, 'Calenders');
    await phone.waitForText('Scheduler');
    const screens = await phone.countScreens();
    await phone.swipeRight();
    await phone.waitForText(String(subDays(new Date(), 7).getDate()));
    expect(await phone.countScreens()).toBe(screens);
  }));

test('a swipe on an iPhone shows the previous tab', async () => {
  const phone = openPhone(await startTestServer(), { os: 'ios' });
  await signIn(phone);
  await waitForSync({ page: phone });
  await phone.tap('Cattle');
  await phone.tap(/^[A-Z]+\d+/);
  await phone.tap('Timeline');
  await phone.waitForText('Add Activity');
  await phone.swipeRight();
  await phone.waitForText('Ear Tag:');
  await phone.tapStatusBar();
});

test('without access to camera and location, users can add pictures and draw a location', () =>
  runOnAndroidAndIos(async (os) => {
    const phone = openPhone(await startTestServer(), { os });
    await phone.changeState({ isCameraAllowed: false, isLocationAllowed: false });
    await signIn(phone);
    await waitForSync({ page: phone });

    await open(phone, 'ContactUs');
    await phone.tap('Image Upload');
    await phone.tap('Camera');
    await phone.waitForText('Media Permission');
    await phone.tap('Cancel');
    await phone.tap('Image Upload');
    await phone.tap('Library');
    await phone.tap('Delete Picture');
    await phone.changeState({ isPhotoDamaged: true });
    await phone.tap('Image Upload');
    await phone.tap('Library');
    await phone.waitForText(/^A file can't be opened as a picture/);
    await phone.tap('Back');

    await open(phone, 'AddNewPasture');
    await phone.type('Search on Map', 'Green');
    await phone.waitForTextInSight(/^Greenville/);
    await phone.tap(/^Greenville/);
    await phone.type('Location Name', 'Hollow');
    await phone.tap('Owned');
    await phone.type('Area', '20');
    await phone.tap('Draw Location');
    await phone.tapMap(-104.9, 40);
    await phone.tapMap(-104.895, 40);
    await phone.tapMap(-104.895, 40.004);
    await phone.tap('OK');
    await phone.tap('Add');
    await phone.tap('Back to locations');
    expect(await phone.sql("SELECT acres FROM pasturess WHERE name = 'Hollow'")).toEqual([
      { acres: '23.404' },
    ]);

    await open(phone, 'PastureManagement');
    await phone.tap('Map View');
    await phone.tap(/^Hollow/);
    await phone.waitForText('Location Details');
  }));

test('an iPhone types apostrophes that passwords and names accept', async () => {
  const backend = await startTestServer();
  const owner = await createSignedInClient(backend);
  await owner.post('/account/changePassword', { password: "green'hill" });
  const phone = openPhone(backend, { os: 'ios' });
  await phone.tap('Skip');
  await phone.type('Email', DEMO_OWNER_LOGIN.email);
  await phone.tap('Show password');
  await phone.type('Password', "green'hill");
  await phone.tap('Sign In');
  await phone.waitForText('Green Valley Dairy');
  await waitForSync({ page: phone });
  await open(phone, 'EditProfile');
  await phone.type('Ranch Name', "Jo's Ranch");
  await phone.tap('Update');
  await phone.waitForText(/^Profile updated successfully/);
});

test('a full phone names what it could not store, and stores it when it has space again', () =>
  runOnAndroidAndIos(async (os) => {
    const backend = await startTestServer();
    const phone = openPhone(backend, { os });
    await signIn(phone);
    await waitForSync({ page: phone });
    await phone.changeState({ isFull: true });
    await open(phone, 'ContactUs');
    await phone.tap('Image Upload');
    await phone.tap('Camera');
    await phone.waitForText(/^Not added. Check the free space/);
    await phone.tap('Back');

    await openAndFillInActivityForm(phone, 'weightMeasurement');
    await tapSaveButton(phone, 'weightMeasurement');
    await phone.waitForText(/^Not saved: this device is out of space/);
    await phone.changeState({ isFull: false });
    await tapSaveButton(phone, 'weightMeasurement');
    await phone.waitForText(/has been performed successfully/);

    // The server accepts the stored tokens only until the app renews newer ones.
    const renewals = () => backend.requests().filter(({ path }) => path === '/account/refresh');
    const renewTokens = async (renewing: Phone) => {
      const count = renewals().length;
      backend.expireTokens();
      await open(renewing, 'KnowledgeBase');
      await waitUntil(() => renewals().length > count);
      await renewing.back();
    };
    await phone.changeState({ isFull: true });
    await renewTokens(phone);
    await renewTokens(phone);
    await phone.end();
    const restarted = openPhone(backend, phone.setup);
    await restarted.waitForText('Green Valley Dairy');
    await renewTokens(restarted);
    const accepted = { answer: { success: true } };
    expect(renewals()).toMatchObject([accepted, accepted, accepted]);
  }));

test('a notification can open a screen while a list is open, which is there again later', () =>
  runOnAndroidAndIos(async (os) => {
    const phone = openPhone(await startTestServer(), { os });
    await signIn(phone);
    await waitForSync({ page: phone });
    await open(phone, 'AddAnimal');
    await phone.type('Ear Tag', 'Q1');
    await phone.tap('Tap to add more information');
    await phone.type('Notes', 'Has a scar');
    await phone.tap('Save');
    await phone.waitForTextInSight('Required');
    await phone.tap(/^Breed, /);
    await phone.waitForText('Angus');
    await open(phone, 'ContactUs');
    await phone.tap('Image Upload');
    await phone.tap('Library');
    await phone.tap('Delete Picture');
    await phone.tap('Back');
    await phone.tap('Angus');
  }));

test('an Android phone held sideways does not cover the edge of a list with its navigation bar', async () => {
  const screen = {
    width: 640,
    height: 360,
    insets: { top: 24, right: 48, bottom: 0, left: 0 },
    textScale: 1,
    keyboardHeight: 200,
  };
  const phone = openPhone(await startTestServer(), { os: 'android', screen });
  await phone.tap('Skip');
  await phone.tap('Create New Account');
  await phone.tap(/English/);
  await phone.tap('Close');
  await phone.tap('Back');
});

test('the keyboard of a small phone does not cover the message of a search without results', () =>
  runOnAndroidAndIos(async (os) => {
    const phone = openPhone(await startTestServer(), { os, screen: { height: 640 } });
    await signIn(phone);
    await waitForSync({ page: phone });
    await open(phone, 'GroupManagement');
    await phone.type('Search groups', 'zz');
    await phone.waitForTextInSight('No Result Found');
    await phone.waitForTextInSight('Please try again with different search criteria');
    await open(phone, 'AddAnimal');
    await phone.tap(/^Breed, /);
    await phone.type('Search', 'zz');
    await phone.waitForTextInSight('No Record Found');
  }));

test('after an activity from a notification, users are asked about the unsaved form below it', () =>
  runOnAndroidAndIos(async (os) => {
    const phone = openPhone(await startTestServer(), { os });
    await signIn(phone);
    await waitForSync({ page: phone });
    await open(phone, 'ContactUs');
    await phone.type('Notes', 'The gate is broken');
    // A calving is saved from a sheet, which must close before the question can appear.
    for (const kind of ['weightMeasurement', 'calving'] as const) {
      await openAndFillInActivityForm(phone, kind);
      await tapSaveButton(phone, kind);
      await phone.waitForText('You have unsaved data');
      await phone.tap('Cancel');
    }
    await phone.tap('Send');
    await phone.waitForText('Feedback form has been submitted successfully');
  }));

test('an iPhone closes untouched forms by a swipe from the edge, but keeps entered data', async () => {
  const phone = openPhone(await startTestServer(), { os: 'ios' });
  await signIn(phone);
  await waitForSync({ page: phone });
  await open(phone, 'AnimalListing');
  await phone.waitForText(/^Cattle \([1-9]/);
  const [firstCheckbox = ''] = (await phone.readScreen()).match(/Select \w+/) ?? [];
  await phone.tap(firstCheckbox);
  await phone.waitForText('1 Animal Selected');
  await phone.swipeFromEdge();
  await phone.tap('Back');
  await phone.tap('Confirm');
  await phone.waitForText('Green Valley Dairy');

  await open(phone, 'ContactUs');
  await phone.type('Notes', 'The gate is broken');
  await open(phone, 'WeightMeasurement');
  await phone.waitForText('Perform Activity');
  await phone.swipeFromEdge();
  await phone.waitForText('Send');
  await phone.swipeFromEdge();
  await phone.waitForText('You have unsaved data');
});

test('a user who does not sign out for the link of an email can do it at the next tap on the link', () =>
  runOnAndroidAndIos(async (os) => {
    const backend = await startTestServer();
    const first = openPhone(backend, { os });
    await signIn(first);
    await waitForSync({ page: first });
    await first.end();

    const link = 'https://ranch.example/?from=mail&redirectTo=reset-password&token=T';
    const opened = openPhone(backend, { ...first.setup, link });
    await opened.tap('Cancel');
    await waitForSync({ page: opened });
    await opened.end();

    const next = openPhone(backend, opened.setup);
    await next.tap('Sign Out');
    await next.waitForText('Reset Your Password');
  }));

test('a session that ends while the app is in the background is reported when the user returns', () =>
  runOnAndroidAndIos(async (os) => {
    const backend = await startTestServer();
    const phone = openPhone(backend, { os });
    await signIn(phone);
    await waitForSync({ page: phone });
    const otherDevice = await createSignedInClient(backend);
    await otherDevice.post('/account/changePassword', { password: 'green-hill' });
    await phone.setInBackground(true);
    for (const online of [false, true]) await phone.setOnline(online);
    const isRefused = () =>
      backend.requests().some(({ path, status }) => path === '/account/refresh' && status > 0);
    await waitUntil(isRefused);
    await waitForSync({ page: phone });
    await phone.setInBackground(false);
    await phone.tap('OK');
    await phone.waitForText('Sign in to continue');
    // The message must not appear again when the user returns the next time.
    for (const left of [true, false]) await phone.setInBackground(left);
    await phone.tap('Forgot Password');
  }));

test('the menu has a button that signs out', () =>
  runOnAndroidAndIos(async (os) => {
    const phone = openPhone(await startTestServer(), { os });
    await signIn(phone);
    await waitForSync({ page: phone });
    await phone.tap('Menu');
    await phone.tap('Sign Out');
    await phone.tap('Confirm');
    await phone.waitForText('Create New Account');
  }));

test('after a change of the text size, Android shows the app anew, and its buttons work', async () => {
  const phone = openPhone(await startTestServer(), { os: 'android' });
  await signIn(phone);
  await waitForSync({ page: phone });
  await phone.changeTextSize();
  await phone.tap('Menu');
  await phone.waitForText('Sign Out');
});
