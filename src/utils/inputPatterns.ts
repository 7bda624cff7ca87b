/**
 * Patterns (regular expressions) for the texts that form fields accept. Each pattern matches the
 * whole text. Patterns for names accept the letters of all languages, including letters that
 * consist of two characters, such as "e" and an accent.
 */

export const EMAIL_REGEX =
  /^(([^<>()[\].,;:\s@"]+(\.[^<>()[\].,;:\s@"]+)*)|(".+"))@(([^<>()[\].,;:\s@"]+\.)+[^<>()[\].,;:\s@"]{2,})$/i;

export const onlyNumberAndAlphabets = /^([a-zA-Z0-9]+)$/;
export const onlyAlphabetsSpaces = /^[\p{L}\p{M} ]*$/u;
export const only7NumberAnd3Decimal = /^(\d{1,7}(,\d{3})*(\.\d{1,3})?)?$/;
export const weightFieldValidation = /^(?!0\.0*$)(?:0|[1-9]\d*)(?:\.\d*)?$/;

/**
 * Accepts names that users add to a list of choices, such as breeds. They must not start with a
 * space.
 */
export const validInput = /^(?! )[\p{L}\p{M}0-9\-_.\s]+$/u;

/** Accepts both apostrophes, because an iPhone types ’ instead of '. */
export const checkInputValidity = /^(?! )[\p{L}\p{M}0-9\-_.'’\s]+$/u;

export const onlyLetterAlphabetsSpaces = /^[\p{L}\p{M}0-9\s]+$/u;

export const allowSpecialCharacterRegex = /^[\s\S]*$/;
