import { AccessibilityInfo, Keyboard } from 'react-native';
import type { MoveFocusToControl } from './moveFocusToControl';

export const moveFocusToControl: MoveFocusToControl = (control) => {
  // React Native can move the keyboard focus only to text fields. For a button, the focus of the
  // screen reader is moved instead.
  if ('setSelection' in control) return control.focus();
  Keyboard.dismiss();
  AccessibilityInfo.sendAccessibilityEvent(control, 'focus');
};
