/** What may be typed into fields. Each pattern looks at the whole text. */

export const EMAIL_REGEX =
  /^(([^<>()[\].,;:\s@"]+(\.[^<>()[\].,;:\s@"]+)*)|(".+"))@(([^<>()[\].,;:\s@"]+\.)+[^<>()[\].,;:\s@"]{2,})$/i;

export const isNonWhiteSpace = /^\S*$/;
export const onlyNumberAndAlphabets = /^([a-zA-Z0-9]+)$/;
export const onlyAlphabetsSpaces = /^[a-zA-Z ]*$/;
export const onlyLetterAlphabetsSpaces = /^[a-zA-Z0-9\s]+$/;
/** Names of list values, which must not begin with a blank. */
export const validInput = /^(?! )[A-Za-z0-9\-_. \s]+$/;
export const checkInputValidity = /^(?! )[A-Za-z0-9\-_.' \s]+$/;
export const allowSpecialCharacterRegex = /^[\s\S]*$/;

/** Amounts, for texts whose commas are gone. */
export const onlyPriceAnd3Decimal = /^[0-9]{1,7}(?:\.[0-9]{0,3})?$/;
export const only7NumberAnd3Decimal = /^(\d{1,7}(,\d{3})*(\.\d{1,3})?)?$/;
export const weightFieldValidation = /^(?!0\.0*$)(?:0|[1-9]\d*)(?:\.\d*)?$/;
