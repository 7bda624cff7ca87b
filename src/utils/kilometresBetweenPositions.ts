import type { Position } from '@/platform/maps';

const EARTH_RADIUS_KM = 6371;

const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** Returns the straight distance between two positions on the map in kilometres. */
export function calculateDistance([fromX, fromY]: Position, [toX, toY]: Position) {
  const up = Math.sin(radians(toY - fromY) / 2);
  const along = Math.sin(radians(toX - fromX) / 2);
  const h = up ** 2 + Math.cos(radians(fromY)) * Math.cos(radians(toY)) * along ** 2;
  return EARTH_RADIUS_KM * 2 * Math.atan2(Math.sqrt(h), Math.sqrt(1 - h));
}
