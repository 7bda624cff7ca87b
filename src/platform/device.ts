/** What the back end is told about this device. */
export interface Device {
  /** The back end knows phones only; the browser build counts as Android, as every other platform. */
  os: 'android' | 'ios';
  appVersion: string;
  /** Where it is now: an IANA name, such as "America/Denver". Phones travel while we run. */
  readonly timeZone: string;
}

import { config } from './config';

export const device: Device = {
  os: 'android',
  appVersion: config.ANDROID_VERSION_NAME,
  get timeZone() {
    return Intl.DateTimeFormat().resolvedOptions().timeZone;
  },
};
