import { area } from '@turf/area';
import { meterSquarePerAcre } from '@/constants/squareMetersPerAcre';
import type { BoundingBox, Padding, Position } from '@/platform/maps';

/** A corner of a pasture, as the server stores it. */
export interface OutlineCorner {
  /** Latitude of the corner in degrees. */
  item1: number;
  /** Longitude of the corner in degrees. */
  item2: number;
}

/** The outline of a pasture, as the database and the server store it. */
interface Outline {
  /** Area of the pasture, always in acres, even if the ranch uses hectares. */
  polyArea: number;
  centralLat: number;
  centralLon: number;
  /**
   * The corners of the pasture in the order in which the user has set them. The first corner is
   * repeated at the end of the list.
   */
  polygon: OutlineCorner[];
}

interface PastureOutline {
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

const EARTH_RADIUS_KM = 6371;
const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** Returns the straight distance between two positions on the map in kilometres. */
export function calculateDistance([fromX, fromY]: Position, [toX, toY]: Position) {
  const up = Math.sin(radians(toY - fromY) / 2);
  const along = Math.sin(radians(toX - fromX) / 2);
  const h = up ** 2 + Math.cos(radians(fromY)) * Math.cos(radians(toY)) * along ** 2;
  return EARTH_RADIUS_KM * 2 * Math.atan2(Math.sqrt(h), Math.sqrt(1 - h));
}

/** Returns a zoom level at which the map shows both positions. */
export function getDynamicZoomLevel(from: Position, to: Position) {
  const distance = calculateDistance(from, to);
  if (distance < 1) return 14;
  return distance < 5 ? 12 : 10;
}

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

const toPadding = (vertical: number, sides: number): Padding => ({
  paddingTop: vertical,
  paddingBottom: vertical,
  paddingLeft: sides,
  paddingRight: sides,
});

/**
 * Returns how much free space the map must leave around an area with pastures. Larger areas need
 * more space, so that the names of the pastures at the edge are visible.
 */
export function adjustPadding([west, south, east, north]: BoundingBox): Padding {
  const diagonal = calculateDistance([west, south], [east, north]);
  if (diagonal < 0.5) return toPadding(30, 30);
  return diagonal < 5 ? toPadding(50, 50) : toPadding(80, 50);
}

/**
 * Repeats the first corner of a pasture at the end of the list, because the map can draw only
 * closed outlines.
 */
export const closeOutline = (corners: readonly Position[]) => [...corners, ...corners.slice(0, 1)];

const mean = (values: number[]) => values.reduce((sum, value) => sum + value, 0) / values.length;

/**
 * Converts a longitude to a value between -180 and 180 degrees, because the server expects such
 * values.
 */
const normalizeLongitude = (at: Position) => moveLongitudeNear(0, at);

/**
 * Returns the outline of a pasture for storing it, from the corners that the user has set. Returns
 * 0 if there are fewer than three corners.
 */
export function calculatePolygonArea(corners: readonly Position[] = []): Outline | 0 {
  if (corners.length < 3) return 0;
  const ring = closeOutline(corners);
  const [centralLon, centralLat] = normalizeLongitude([
    mean(corners.map(([longitude]) => longitude)),
    mean(corners.map(([, latitude]) => latitude)),
  ]);
  return {
    polyArea: area({ type: 'Polygon', coordinates: [ring] }) / meterSquarePerAcre,
    centralLat,
    centralLon,
    polygon: ring.map(normalizeLongitude).map(([item2, item1]) => ({ item1, item2 })),
  };
}

/**
 * Converts the stored corners of a pasture to positions on the map. If the pasture crosses the
 * 180th meridian, some longitudes become larger than 180 degrees or smaller than -180 degrees, so
 * that the corners stay close together.
 */
const toPositions = (points: readonly OutlineCorner[]) =>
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

/**
 * Returns the smallest rectangle on the map that contains all given pastures. Ignores pastures
 * without an outline.
 */
export const calculateBoundingBoxWithMapView = (pastures: readonly PastureOutline[]) =>
  calculateBoundingBox(toPositions(pastures.flatMap(({ polygon }) => polygon ?? [])));

/** Returns the pastures that the map can show, because they have an outline. */
export const processPolygonData = <Pasture extends PastureOutline>(
  pastures: readonly Pasture[] = [],
) =>
  pastures.filter(
    ({ polygon, centralLat, centralLon }) =>
      polygon?.length && centralLat != null && centralLon != null,
  );

/** Returns the position in the middle of a pasture, where the map shows the name of the pasture. */
export function calculateInfoCardOffset(points: readonly OutlineCorner[]): Position {
  const [west, south, east, north] = calculateBoundingBox(toPositions(points));
  return [(west + east) / 2, (south + north) / 2];
}
