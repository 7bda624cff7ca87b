export const allowSpecialCharacterRegex = /^[\s\S]*$/;
