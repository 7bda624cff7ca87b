/** What the back end is told about this device. */
export interface Device {
  /** The back end knows phones only; the browser build counts as Android, as every other platform. */
  os: 'android' | 'ios';
  appVersion: string;
  /** IANA name, such as "America/Denver". */
  timeZone: string;
}

import { config } from './config';

export const device: Device = {
  os: 'android',
  appVersion: config.ANDROID_VERSION_NAME,
  timeZone: Intl.DateTimeFormat().resolvedOptions().timeZone,
};
