import type { Day } from 'date-fns';
import { getCalendars } from 'expo-localization';
import { Platform } from 'react-native';
import { config } from './config';
import type { Device } from './device';

const ios = Platform.OS === 'ios';

export const device: Device = {
  os: ios ? 'ios' : 'android',
  appVersion: ios ? config.IOS_VERSION_NAME : config.ANDROID_VERSION_NAME,
  get timeZone() {
    return getCalendars()[0]?.timeZone ?? 'UTC';
  },
  get weekStartsOn() {
    // The phone's settings number the days of the week from 1 for Sunday to 7 for Saturday.
    return ((getCalendars()[0]?.firstWeekday ?? 1) - 1) as Day;
  },
};
