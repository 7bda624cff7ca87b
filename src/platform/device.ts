/** What the back end is told about this device. */
export interface Device {
  /** The back end knows phones only; the browser build counts as Android, as every other platform. */
  os: 'android' | 'ios';
  appVersion: string;
  /** Where it is now: an IANA name, such as "America/Denver". Phones travel while we run. */
  readonly timeZone: string;
  /** With which day weeks begin in the device's region; 0 is Sunday. */
  readonly weekStartsOn: Day;
}

import type { Day } from 'date-fns';
import { config } from './config';

export const device: Device = {
  os: 'android',
  appVersion: config.ANDROID_VERSION_NAME,
  get timeZone() {
    return Intl.DateTimeFormat().resolvedOptions().timeZone;
  },
  get weekStartsOn() {
    // Browsers from before 2024 may lack `getWeekInfo`. It counts from Monday, 1, to Sunday, 7.
    const week = new Intl.Locale(navigator.language).getWeekInfo?.();
    return ((week?.firstDay ?? 7) % 7) as Day;
  },
};
