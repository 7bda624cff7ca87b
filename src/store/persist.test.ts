import { type Backend, startBackend } from '../../backend/server';
import { startPhone } from '../../tests/helpers/phone';

let backend: Backend;
beforeEach(async () => {
  backend = await startBackend({ ranch: 'empty' });
});
afterEach(() => backend.close());

test('a restart finds the user and the unread count again, the tokens only in the secure store, and no sync under way', async () => {
  const phone = await startPhone(backend.apiUrl);
  await phone.store.dispatch(phone.login({ email: 'owner@example.com', password: 'demo-ranch-1' }));
  phone.store.dispatch({ type: 'SYNC_SUCCESS_SUCCESS', payload: { toast: false } });
  // The application is killed in the middle of a sync, with unread notifications.
  phone.store.dispatch({ type: 'SYNC_LOADER_SUCCESS', payload: true });
  phone.store.dispatch({ type: 'GET_NOTIFICATION_SUCCESS', payload: { totalUnread: 4 } });
  const { user, sync } = phone.store.getState();
  // What a sign-in still asks for in the background.
  while (!backend.requests().some(({ path }) => path === '/account/add-device-detail')) {
    await new Promise((resolve) => setTimeout(resolve, 20));
  }

  const hardware = phone.hardware.current;
  const kept = [...hardware.files.values()].join();
  expect(kept).toContain(user.userInfo?.email);
  expect(kept).not.toContain(user.token);
  expect(kept).not.toContain(user.refreshToken);

  const { store } = await startPhone(backend.apiUrl, hardware);
  const { user: again, sync: later, notification } = store.getState();
  expect(again).toEqual(user);
  expect(later).toEqual({ ...sync, loading: false });
  expect(notification.totalUnreadCount).toBe(4);
});

test('an update from an earlier version leaves the user signed in, the tokens in the secure store', async () => {
  const phone = await startPhone(backend.apiUrl);
  await phone.store.dispatch(phone.login({ email: 'owner@example.com', password: 'demo-ranch-1' }));
  const { user, sync } = phone.store.getState();
  const hardware = phone.hardware.current;
  hardware.secrets.clear();
  hardware.files.clear();
  const slices = { user: { ...user, launchFirst: true }, sync: { ...sync, loading: true } };
  const texts = Object.entries(slices).map(([name, slice]) => [name, JSON.stringify(slice)]);
  hardware.files.set('persist:root', JSON.stringify(Object.fromEntries(texts)));

  const later = await startPhone(backend.apiUrl, hardware);
  expect(later.store.getState()).toMatchObject({
    user: { token: user.token, userInfo: user.userInfo, launchFirst: true },
    sync: { loading: false },
  });
  expect((await later.api.GET_RANCH()).success).toBe(true);
  expect([...hardware.secrets.values()].join()).toContain(user.token);
  expect([...hardware.files.values()].join()).not.toContain(user.token);
});
