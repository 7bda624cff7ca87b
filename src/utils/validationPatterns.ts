/**
 * What may be typed into fields. Each pattern looks at the whole text. Names hold the letters of
 * every language, also those that a keyboard writes as a letter and its accent: "José Álvarez".
 */

export const EMAIL_REGEX =
  /^(([^<>()[\].,;:\s@"]+(\.[^<>()[\].,;:\s@"]+)*)|(".+"))@(([^<>()[\].,;:\s@"]+\.)+[^<>()[\].,;:\s@"]{2,})$/i;

export const onlyNumberAndAlphabets = /^([a-zA-Z0-9]+)$/;
export const onlyAlphabetsSpaces = /^[\p{L}\p{M} ]*$/u;
export const onlyLetterAlphabetsSpaces = /^[\p{L}\p{M}0-9\s]+$/u;
/** Names of list values, which must not begin with a blank. */
export const validInput = /^(?! )[\p{L}\p{M}0-9\-_.\s]+$/u;
export const checkInputValidity = /^(?! )[\p{L}\p{M}0-9\-_.'\s]+$/u;
export const allowSpecialCharacterRegex = /^[\s\S]*$/;

/** Amounts. */
export const only7NumberAnd3Decimal = /^(\d{1,7}(,\d{3})*(\.\d{1,3})?)?$/;
export const weightFieldValidation = /^(?!0\.0*$)(?:0|[1-9]\d*)(?:\.\d*)?$/;
