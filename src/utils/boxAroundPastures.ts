import { calculateBoundingBox, type PastureOutline, toPositions } from './pastureOutlines';

/**
 * Returns the smallest rectangle on the map that contains all given pastures. Ignores pastures
 * without an outline.
 */
export const calculateBoundingBoxWithMapView = (pastures: readonly PastureOutline[]) =>
  calculateBoundingBox(toPositions(pastures.flatMap(({ polygon }) => polygon ?? [])));
