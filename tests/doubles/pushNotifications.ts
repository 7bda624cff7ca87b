import type { PushData, PushNotifications } from '../../src/platform/pushNotifications';

const tapListeners = new Set<(data: PushData) => void>();

/** Simulates a tap on a push notification with `data`. */
export const tapPush = (data: PushData) => {
  for (const listener of tapListeners) listener(data);
};

export const pushNotifications: PushNotifications = {
  start() {},
  getDeviceId: async () => 'device-1',
  onTap(listener) {
    tapListeners.add(listener);
    return () => void tapListeners.delete(listener);
  },
  clearAll() {},
};
