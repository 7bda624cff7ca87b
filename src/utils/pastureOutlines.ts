import type { BoundingBox, Position } from '@/platform/maps';

/** A corner of a pasture, as the server stores it. */
export interface OutlineCorner {
  /** Latitude of the corner in degrees. */
  item1: number;
  /** Longitude of the corner in degrees. */
  item2: number;
}

export interface PastureOutline {
  polygon?: OutlineCorner[] | null;
  centralLat?: number | null;
  centralLon?: number | null;
}

/**
 * Changes the longitude of a position by 360° if another position is closer that way: near 179°,
 * the longitude -179° becomes 181°. Otherwise the map would draw a pasture that crosses the 180th
 * meridian around the whole world.
 */
export const moveLongitudeNear = (longitude: number, [x, y]: Position): Position => [
  x - 360 * Math.round((x - longitude) / 360),
  y,
];

/**
 * Returns the smallest rectangle on the map that contains all given positions. Without positions,
 * its values are infinite, so it can't be shown.
 */
export const calculateBoundingBox = (positions: readonly Position[] = []): BoundingBox =>
  positions.reduce<BoundingBox>(
    ([west, south, east, north], [x, y]) => [
      Math.min(west, x),
      Math.min(south, y),
      Math.max(east, x),
      Math.max(north, y),
    ],
    [
      Number.POSITIVE_INFINITY,
      Number.POSITIVE_INFINITY,
      Number.NEGATIVE_INFINITY,
      Number.NEGATIVE_INFINITY,
    ],
  );

/**
 * Repeats the first corner of a pasture at the end of the list, because the map can draw only
 * closed outlines.
 */
export const closeOutline = (corners: readonly Position[]) => [...corners, ...corners.slice(0, 1)];

/**
 * Converts the stored corners of a pasture to positions on the map. If the pasture crosses the
 * 180th meridian, some longitudes become larger than 180 degrees or smaller than -180 degrees, so
 * that the corners stay close together.
 */
export const toPositions = (points: readonly OutlineCorner[]) =>
  points.map(({ item1, item2 }) => moveLongitudeNear(points[0]?.item2 ?? 0, [item2, item1]));

/** Converts the stored outline of a pasture to a closed line of positions on the map. */
export function parsePolygon(points: unknown): Position[] {
  if (Array.isArray(points)) return closeOutline(toPositions(points));
  console.log('Error parsing polygon:', points);
  return [];
}

/**
 * Returns the corners of a stored pasture outline. The first corner, which is stored again at the
 * end, is returned only once.
 */
export const getOutlineCorners = (points: readonly OutlineCorner[] | null | undefined) =>
  toPositions((points ?? []).slice(0, -1));
