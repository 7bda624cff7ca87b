import type { Padding } from './mapTypes';

/** Converts the free space around an area of the map to the names that the map library uses. */
export const toMapLibraryPadding = (padding: Padding | undefined) => ({
  top: padding?.paddingTop ?? 0,
  bottom: padding?.paddingBottom ?? 0,
  left: padding?.paddingLeft ?? 0,
  right: padding?.paddingRight ?? 0,
});
