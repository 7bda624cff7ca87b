import { type Backend, startBackend } from '../../backend/server';
import { startPhone } from '../../tests/helpers/phone';

let backend: Backend;
beforeEach(async () => {
  backend = await startBackend({ ranch: 'empty' });
});
afterEach(() => backend.close());

test('a restart restores the user and the unread count, and resets a running sync; tokens are only in the secure store', async () => {
  const phone = await startPhone(backend.apiUrl);
  await phone.store.dispatch(phone.login({ email: 'owner@example.com', password: 'demo-ranch-1' }));
  phone.store.dispatch({ type: 'SET_SYNC_TIME' });
  // This test closes the app while a sync is running and the user has unread notifications.
  phone.store.dispatch({ type: 'SYNC_LOADER_SUCCESS', payload: true });
  phone.store.dispatch({ type: 'GET_NOTIFICATION_SUCCESS', payload: { totalUnread: 4 } });
  const { user, sync } = phone.store.getState();
  // Waits for the last request that the app sends in the background after a sign-in.
  while (!backend.requests().some(({ path }) => path === '/account/add-device-detail')) {
    await new Promise((resolve) => setTimeout(resolve, 20));
  }

  const hardware = phone.hardware.current;
  const savedText = [...hardware.files.values()].join();
  expect(savedText).toContain(user.userInfo?.email);
  expect(savedText).not.toContain(user.token);
  expect(savedText).not.toContain(user.refreshToken);

  const { store } = await startPhone(backend.apiUrl, hardware);
  const { user: restoredUser, sync: restoredSync, notification } = store.getState();
  expect(restoredUser).toEqual(user);
  expect(restoredSync).toEqual({ ...sync, loading: false });
  expect(notification.totalUnreadCount).toBe(4);
});

test('an update from an earlier version keeps the user signed in and moves the tokens to the secure store', async () => {
  const phone = await startPhone(backend.apiUrl);
  await phone.store.dispatch(phone.login({ email: 'owner@example.com', password: 'demo-ranch-1' }));
  const { user, sync } = phone.store.getState();
  const hardware = phone.hardware.current;
  hardware.secrets.clear();
  hardware.files.clear();
  const slices = { user: { ...user, launchFirst: true }, sync: { ...sync, loading: true } };
  const texts = Object.entries(slices).map(([name, slice]) => [name, JSON.stringify(slice)]);
  hardware.files.set('persist:root', JSON.stringify(Object.fromEntries(texts)));

  const restoredSync = await startPhone(backend.apiUrl, hardware);
  expect(restoredSync.store.getState()).toMatchObject({
    user: { token: user.token, userInfo: user.userInfo, launchFirst: true },
    sync: { loading: false },
  });
  expect((await restoredSync.api.GET_RANCH()).success).toBe(true);
  expect([...hardware.secrets.values()].join()).toContain(user.token);
  expect([...hardware.files.values()].join()).not.toContain(user.token);
});
