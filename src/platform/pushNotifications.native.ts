import { Platform } from 'react-native';
import {
  LogLevel,
  type NotificationClickEvent,
  type NotificationWillDisplayEvent,
  OneSignal,
} from 'react-native-onesignal';
import { config, isProduction } from './config';
import type { PushData, PushNotifications } from './pushNotifications';

const key = config.ONE_SIGNAL_API_KEY;

export const pushNotifications: PushNotifications = {
  start() {
    if (!key) return;
    // Its log holds what pushes carry.
    if (!isProduction) OneSignal.Debug.setLogLevel(LogLevel.Verbose);
    OneSignal.initialize(key);
    void OneSignal.Notifications.requestPermission(true);
    if (Platform.OS === 'android') {
      // The application is open and shows the news itself.
      OneSignal.Notifications.addEventListener(
        'foregroundWillDisplay',
        (event: NotificationWillDisplayEvent) => event.preventDefault(),
      );
    }
  },
  getDeviceId: async () => (key ? OneSignal.User.pushSubscription.getIdAsync() : null),
  onTap(open) {
    if (!key) return () => {};
    const tapped = ({ notification }: NotificationClickEvent) =>
      open((notification.additionalData ?? {}) as PushData);
    OneSignal.Notifications.addEventListener('click', tapped);
    return () => OneSignal.Notifications.removeEventListener('click', tapped);
  },
  clearAll() {
    if (key) OneSignal.Notifications.clearAll();
  },
};
