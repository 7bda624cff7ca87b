import { phoneSetup, state } from '../device/phoneState';
import { runAfterRandomDelay } from './runAfterRandomDelay';

type Listener = (event: object) => void;

let listener: Listener | undefined;
let hasClickListener = false;

/** Native module of react-native-onesignal. */
export const oneSignal = {
  /** Null until OneSignal's server has responded to the first start of a new installation. */
  getPushSubscriptionId: () => runAfterRandomDelay(() => state.pushId ?? null),
  onNotificationClicked(listen: Listener) {
    listener = listen;
    return { remove() {} };
  },
  /** Reports the notification that has started the app, but only to the first listener. */
  addNotificationClickListener() {
    if (hasClickListener) return;
    hasClickListener = true;
    const { tappedPush } = phoneSetup;
    if (tappedPush)
      void runAfterRandomDelay(() => listener?.({ notification: { additionalData: tappedPush } }));
  },
};
