import { AccessibilityInfo, Keyboard, TextInput } from 'react-native';
import type { FocusOn } from './focus';

export const focusOn: FocusOn = (control) => {
  control.focus();
  if (TextInput.State.currentlyFocusedInput() === control) return;
  // What is pressed takes no keys: only a screen reader can be led there.
  Keyboard.dismiss();
  AccessibilityInfo.sendAccessibilityEvent(control, 'focus');
};
