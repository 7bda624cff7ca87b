import type { ViewInstance } from 'react-native';

/** Moves the keyboard focus to a control, such as a text field or a button. */
export type MoveFocusToControl = (control: ViewInstance) => void;

export const moveFocusToControl: MoveFocusToControl = (control) => control.focus();
