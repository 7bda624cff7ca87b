import { AccessibilityInfo, Keyboard } from 'react-native';
import type { FocusControl } from './focusControl';

export const focusControl: FocusControl = (control) => {
  // Only what is typed into can be given the focus; elsewhere a screen reader is led.
  if ('setSelection' in control) return control.focus();
  Keyboard.dismiss();
  AccessibilityInfo.sendAccessibilityEvent(control, 'focus');
};
