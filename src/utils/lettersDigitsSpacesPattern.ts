export const onlyLetterAlphabetsSpaces = /^[\p{L}\p{M}0-9\s]+$/u;
