/** Labels and buttons begin every word with a capital; what stands in brackets, such as a unit, stays. */
export const capitals = (text: string) =>
  text.replace(/(^|\s)\p{L}/gu, (start) => start.toUpperCase());
