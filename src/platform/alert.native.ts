import { Alert as NativeAlert } from 'react-native';
import type { Alert } from './alert';

export const alert: Alert = (title, text, buttons) =>
  NativeAlert.alert(title, text, buttons, { cancelable: false });
