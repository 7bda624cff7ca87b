import type { PushData, PushNotifications } from '../../src/platform/pushNotifications';

const taps = new Set<(data: PushData) => void>();

/** Somebody taps a push that carries this. */
export const tapPush = (data: PushData) => {
  for (const open of taps) open(data);
};

export const pushNotifications: PushNotifications = {
  start() {},
  getDeviceId: async () => 'device-1',
  onTap(open) {
    taps.add(open);
    return () => void taps.delete(open);
  },
  clearAll() {},
};
