import { AppState, Alert as NativeAlert, Platform } from 'react-native';
import type { Alert } from './alert';
import { onReturnToApp } from './returnToApp';

const waitForForeground = () =>
  new Promise<void>((resolve) => {
    if (AppState.currentState === 'active') return resolve();
    const stopListening = onReturnToApp(() => {
      stopListening();
      resolve();
    });
  });

let lastAlertClosed = Promise.resolve();

/**
 * Shows one alert after another, and only while the user sees the app. Phones would never show an
 * alert of an app in the background, and Android would close an open alert to show the next one.
 */
export const alert: Alert = (title, text, buttons) => {
  lastAlertClosed = lastAlertClosed.then(waitForForeground).then(
    () =>
      new Promise((close) => {
        const closingButtons = buttons.map(({ text, onPress }) => ({
          text,
          onPress() {
            stopListening();
            close();
            onPress?.();
          },
        }));
        const show = () => NativeAlert.alert(title, text, closingButtons, { cancelable: false });
        show();
        // Android also ignores an alert if the user leaves the app at the same moment. The app then
        // shows the alert when the user returns. If the alert is already open, Android replaces it.
        const stopListening = Platform.OS === 'android' ? onReturnToApp(show) : () => undefined;
      }),
  );
};
