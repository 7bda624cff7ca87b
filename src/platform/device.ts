/** Properties and settings of the device. */
export interface Device {
  /**
   * Operating system that the app reports to the server. The server knows only phones, so the app
   * reports "android" in a browser.
   */
  os: 'android' | 'ios';
  appVersion: string;
  /**
   * Name of the device's current time zone, such as "America/Denver". It can change while the app
   * runs.
   */
  readonly timeZone: string;
  /** First day of the week in the device's region, as a number: 0 is Sunday. */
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
    // Browsers number the days of the week from 1 for Monday to 7 for Sunday. Browsers from before
    // 2024 may lack `getWeekInfo`.
    const week = new Intl.Locale(navigator.language).getWeekInfo?.();
    return ((week?.firstDay ?? 7) % 7) as Day;
  },
};
