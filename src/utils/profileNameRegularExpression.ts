export const checkInputValidity = /^(?! )[\p{L}\p{M}0-9\-_.'\s]+$/u;
