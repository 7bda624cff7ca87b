import { AppState, Alert as NativeAlert } from 'react-native';
import type { Alert } from './alert';

const waitForForeground = () =>
  new Promise<void>((resolve) => {
    if (AppState.currentState === 'active') return resolve();
    const subscription = AppState.addEventListener('change', (state) => {
      if (state !== 'active') return;
      subscription.remove();
      resolve();
    });
  });

let lastAlertClosed = Promise.resolve();

/**
 * Shows one alert after another, and only while the user sees the app. Android would never show an
 * alert of an app in the background, and would close an open alert to show the next one.
 */
export const alert: Alert = (title, text, buttons) => {
  lastAlertClosed = lastAlertClosed.then(waitForForeground).then(
    () =>
      new Promise((close) => {
        const closingButtons = buttons.map(({ text, onPress }) => ({
          text,
          onPress() {
            close();
            onPress?.();
          },
        }));
        NativeAlert.alert(title, text, closingButtons, { cancelable: false, onDismiss: close });
      }),
  );
};
