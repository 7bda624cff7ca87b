/** White as an ear tag colour. When it is selected, its tick mark is black instead of white. */
export const white = '#FFFFFF';
