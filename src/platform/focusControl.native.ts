import { AccessibilityInfo, Keyboard } from 'react-native';
import type { FocusControl } from './focusControl';

export const focusControl: FocusControl = (control) => {
  // React Native can focus only text fields. For other controls, the screen reader's focus is
  // moved.
  if ('setSelection' in control) return control.focus();
  Keyboard.dismiss();
  AccessibilityInfo.sendAccessibilityEvent(control, 'focus');
};
