/**
 * Accepts names that users add to a list of choices, such as breeds. They must not start with a
 * space.
 */
export const validInput = /^(?! )[\p{L}\p{M}0-9\-_.\s]+$/u;
