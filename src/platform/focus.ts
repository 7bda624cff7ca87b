import type { ViewInstance } from 'react-native';

/** Leads somebody to a control, whether it is typed into or pressed. */
export type FocusOn = (control: ViewInstance) => void;

export const focusOn: FocusOn = (control) => control.focus();
