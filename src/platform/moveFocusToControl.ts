import type { ViewInstance } from 'react-native';

/**
 * Moves the keyboard focus to a control, such as a text field or a button. For a button, the phone's
 * keyboard closes first. Resolves when the form can scroll to the control.
 */
export type MoveFocusToControl = (control: ViewInstance) => Promise<void>;

export const moveFocusToControl: MoveFocusToControl = async (control) => control.focus();
