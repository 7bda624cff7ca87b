import type { Device } from '../../src/platform/device';

export const device: Device = {
  os: 'android',
  appVersion: '1.0.0',
  get timeZone() {
    return Intl.DateTimeFormat().resolvedOptions().timeZone;
  },
  weekStartsOn: 0,
};
