import { logout } from '@/core/session/signOut';
import { setLoginData, signOutKeepingRecords } from '@/core/session/startAndEndSession';
import type { User } from '@/database/tables/jsonColumnContents';
import { pushNotifications } from '@/platform/pushNotifications';
import { api } from '@/services/api';
import { NoResponseError } from '@/services/http/responseEnvelopeAndErrors';
import { store } from '@/store/store';
import { hardware } from '../../tests/helpers/simulatedPhoneHardware';
import { start } from './startApp';

jest.mock('@/platform/pushNotifications', () =>
  jest.requireActual('@/platform/pushNotifications.native'),
);
jest.mock('../platform/config', () => ({
  config: { ONE_SIGNAL_API_KEY: 'key' },
  isProduction: true,
}));
const mockQuestion = jest.fn();
/**
 * This replacement for the push notification service throws an error if the app uses it before
 * calling `initialize`, as the real service does on Android.
 */
jest.mock('react-native-onesignal', () => {
  let started = false;
  const requireStarted = <Value,>(value: Value) => {
    if (!started) throw new Error('Must call initWithContext before use');
    return value;
  };
  return {
    OneSignal: {
      initialize: () => (started = true),
      Notifications: {
        requestPermission: async () => requireStarted(mockQuestion()),
        addEventListener: () => requireStarted(undefined),
        clearAll: () => requireStarted(undefined),
      },
      User: { pushSubscription: { getIdAsync: async () => requireStarted('device') } },
    },
  };
});

test('the push notification service has started before a user signs in, and asks only once', async () => {
  for (const { ready, opened } of [start(), start()]) await Promise.all([ready, opened]);
  expect(mockQuestion).toHaveBeenCalledTimes(1);
  await store.dispatch(signOutKeepingRecords());
  expect(await pushNotifications.getDeviceId()).toBe('device');
});

test('a sign-out without a connection is sent to the server when the connection returns', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  const logoutRequest = jest.spyOn(api, 'LOGOUT').mockRejectedValueOnce(new NoResponseError());
  logoutRequest.mockResolvedValue({ success: true } as never);
  await store.dispatch(setLoginData({ token: 'T', refreshToken: 'R', user: { id: 7 } as User }));
  hardware.setConnected(false);
  await store.dispatch(logout());
  await new Promise(setImmediate);
  expect(hardware.current.secrets.size).toBe(1);
  hardware.setConnected(true);
  await new Promise(setImmediate);
  expect(logoutRequest).toHaveBeenLastCalledWith(
    { deviceId: 'device' },
    { Authorization: 'Bearer T' },
  );
  expect([logoutRequest.mock.calls.length, hardware.current.secrets.size]).toEqual([2, 0]);
});
