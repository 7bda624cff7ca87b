/** Always 1, because phones enlarge text by themselves. */
export const textScale = 1;
