import type { PushNotifications } from '../../src/platform/pushNotifications';

export const pushNotifications: PushNotifications = {
  start() {},
  getDeviceId: async () => 'device-1',
  onTap: () => () => {},
  clearAll() {},
};
