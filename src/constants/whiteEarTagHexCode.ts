/**
 * Hex code of the ear tag colour white. When users select this colour, its tick mark is black,
 * because a white tick mark would be invisible.
 */
export const white = '#FFFFFF';
