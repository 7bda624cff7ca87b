import type { ViewInstance } from 'react-native';

/** Moves the keyboard focus to a control, such as a text field or a button. */
export type FocusControl = (control: ViewInstance) => void;

export const focusControl: FocusControl = (control) => control.focus();
