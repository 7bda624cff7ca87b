import { AccessibilityInfo, Keyboard } from 'react-native';
import type { FocusOn } from './focus';

export const focusOn: FocusOn = (control) => {
  // Only what is typed into can be given the focus; elsewhere a screen reader is led.
  if ('setSelection' in control) return control.focus();
  Keyboard.dismiss();
  AccessibilityInfo.sendAccessibilityEvent(control, 'focus');
};
