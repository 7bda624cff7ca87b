import type { Padding } from './types';

/** The padding as the map libraries name it. */
export const toMapPadding = (padding: Padding | undefined) => ({
  top: padding?.paddingTop ?? 0,
  bottom: padding?.paddingBottom ?? 0,
  left: padding?.paddingLeft ?? 0,
  right: padding?.paddingRight ?? 0,
});
