import type { ViewInstance } from 'react-native';

/** Leads somebody to a control, whether it is typed into or pressed. */
export type FocusControl = (control: ViewInstance) => void;

export const focusControl: FocusControl = (control) => control.focus();
