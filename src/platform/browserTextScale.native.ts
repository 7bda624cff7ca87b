/** Always 1 on phones, because phones enlarge the app's text by themselves. */
export const browserTextScale = 1;
