/** Phones enlarge every text by themselves. */
export const textScale = 1;
