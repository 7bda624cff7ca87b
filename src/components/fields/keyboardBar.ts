/** Joins text fields with the buttons that ride above the keyboard on iOS. */
export const KEYBOARD_BAR = 'test';
