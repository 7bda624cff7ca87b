import type { Position } from '@/platform/maps';
import { calculateBoundingBox, type OutlineCorner, toPositions } from './pastureOutlines';

/** Returns the position in the middle of a pasture, where the map shows the name of the pasture. */
export function calculateInfoCardOffset(points: readonly OutlineCorner[]): Position {
  const [west, south, east, north] = calculateBoundingBox(toPositions(points));
  return [(west + east) / 2, (south + north) / 2];
}
