import type { Padding } from './types';

/** Converts padding to the property names of the map libraries. */
export const toMapPadding = (padding: Padding | undefined) => ({
  top: padding?.paddingTop ?? 0,
  bottom: padding?.paddingBottom ?? 0,
  left: padding?.paddingLeft ?? 0,
  right: padding?.paddingRight ?? 0,
});
