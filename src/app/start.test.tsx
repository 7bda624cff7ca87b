import { leaveSession } from '@/core/session/session';
import { push } from '@/platform/push';
import { store } from '@/store/store';
import { start } from './start';

jest.mock('@/platform/push', () => jest.requireActual('@/platform/push.native'));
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
  await store.dispatch(leaveSession());
  expect(await push.deviceId()).toBe('device');
});
