import type { BoundingBox, Padding, Position } from '@/platform/maps';

const EARTH_RADIUS_KM = 6371;

const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** Returns the straight distance between two positions on the map in kilometres. */
export function calculateDistance([fromX, fromY]: Position, [toX, toY]: Position) {
  const up = Math.sin(radians(toY - fromY) / 2);
  const along = Math.sin(radians(toX - fromX) / 2);
  const h = up ** 2 + Math.cos(radians(fromY)) * Math.cos(radians(toY)) * along ** 2;
  return EARTH_RADIUS_KM * 2 * Math.atan2(Math.sqrt(h), Math.sqrt(1 - h));
}

const toPadding = (vertical: number, sides: number): Padding => ({
  paddingTop: vertical,
  paddingBottom: vertical,
  paddingLeft: sides,
  paddingRight: sides,
});

/** Returns a zoom level at which the map shows both positions. */
export function getDynamicZoomLevel(from: Position, to: Position) {
  const distance = calculateDistance(from, to);
  if (distance < 1) return 14;
  return distance < 5 ? 12 : 10;
}

/**
 * Returns how much free space the map must leave around an area with pastures. Larger areas need
 * more space, so that the names of the pastures at the edge are visible.
 */
export function adjustPadding([west, south, east, north]: BoundingBox): Padding {
  const diagonal = calculateDistance([west, south], [east, north]);
  if (diagonal < 0.5) return toPadding(30, 30);
  return diagonal < 5 ? toPadding(50, 50) : toPadding(80, 50);
}
