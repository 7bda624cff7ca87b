import { AccessibilityInfo } from 'react-native';
import { closeKeyboard } from '@/platform/keyboard';
import type { MoveFocusToControl } from './moveFocusToControl';

export const moveFocusToControl: MoveFocusToControl = async (control) => {
  // React Native can move the keyboard focus only to text fields. For a button, the focus of the
  // screen reader is moved instead.
  if ('setSelection' in control) return control.focus();
  await closeKeyboard();
  AccessibilityInfo.sendAccessibilityEvent(control, 'focus');
};
