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
    // The push notification service logs the content of all notifications, so its log is switched
    // off in released builds.
    if (!isProduction) OneSignal.Debug.setLogLevel(LogLevel.Verbose);
    OneSignal.initialize(key);
    void OneSignal.Notifications.requestPermission(true);
    if (Platform.OS === 'android') {
      // While the app is open, the phone does not display push notifications for it, because the
      // app itself shows what has changed.
      OneSignal.Notifications.addEventListener(
        'foregroundWillDisplay',
        (event: NotificationWillDisplayEvent) => event.preventDefault(),
      );
    }
  },
  getDeviceId: async () => (key ? OneSignal.User.pushSubscription.getIdAsync() : null),
  onTap(open) {
    if (!key) return () => {};
    const handleTap = ({ notification }: NotificationClickEvent) =>
      open((notification.additionalData ?? {}) as PushData);
    OneSignal.Notifications.addEventListener('click', handleTap);
    return () => OneSignal.Notifications.removeEventListener('click', handleTap);
  },
  clearAll() {
    if (key) OneSignal.Notifications.clearAll();
  },
};
