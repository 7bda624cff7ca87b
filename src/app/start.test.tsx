import { logout, setLoginData, signOutKeepingRecords } from '@/core/session/session';
import type { User } from '@/database/tables/jsonTypes';
import { pushNotifications } from '@/platform/pushNotifications';
import { api } from '@/services/api';
import { NoResponse } from '@/services/http/responseEnvelope';
import { store } from '@/store/store';
import { hardware } from '../../tests/helpers/hardware';
import { start } from './start';

jest.mock('@/platform/pushNotifications', () =>
  jest.requireActual('@/platform/pushNotifications.native'),
);
jest.mock('../platform/config', () => ({
  config: { ONE_SIGNAL_API_KEY: 'key' },
  isProduction: true,
}));
/** As on Android: whoever asks the push service for anything before it has started is refused. */
jest.mock('react-native-onesignal', () => {
  let started = false;
  const whenStarted = <Answer,>(answer: Answer) => {
    if (!started) throw new Error('Must call initWithContext before use');
    return answer;
  };
  return {
    OneSignal: {
      initialize: () => (started = true),
      Notifications: {
        requestPermission: async () => whenStarted(true),
        addEventListener: () => whenStarted(undefined),
        clearAll: () => whenStarted(undefined),
      },
      User: { pushSubscription: { getIdAsync: async () => whenStarted('device') } },
    },
  };
});

test('the push service has started when somebody signs in', async () => {
  const { ready, opened } = start();
  await Promise.all([ready, opened]);
  await store.dispatch(signOutKeepingRecords());
  expect(await pushNotifications.getDeviceId()).toBe('device');
});

test('a sign-out without a connection reaches the back end with the next one', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  const tell = jest.spyOn(api, 'LOGOUT').mockRejectedValueOnce(new NoResponse());
  tell.mockResolvedValue({ success: true } as never);
  await store.dispatch(setLoginData({ token: 'T', refreshToken: 'R', user: { id: 7 } as User }));
  hardware.connect(false);
  await store.dispatch(logout());
  await new Promise(setImmediate);
  expect(hardware.current.secrets.size).toBe(1);
  hardware.connect(true);
  await new Promise(setImmediate);
  expect(tell).toHaveBeenLastCalledWith({ deviceId: 'device' }, { Authorization: 'Bearer T' });
  expect([tell.mock.calls.length, hardware.current.secrets.size]).toEqual([2, 0]);
});
