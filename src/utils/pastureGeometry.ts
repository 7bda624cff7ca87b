import { area } from '@turf/area';
import type { BoundingBox, Position } from '@/platform/maps';

const meterSquarePerAcre = 4046.85642;

/** A corner of a pasture, as the server stores it. */
export interface OutlineCorner {
  /** Latitude of the corner in degrees. */
  item1: number;
  /** Longitude of the corner in degrees. */
  item2: number;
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

/** Returns the position in the middle of a pasture, where the map shows the name of the pasture. */
export function calculateInfoCardOffset(points: readonly OutlineCorner[]): Position {
  const [west, south, east, north] = calculateBoundingBox(toPositions(points));
  return [(west + east) / 2, (south + north) / 2];
}

/** Returns the pastures that the map can show, because they have an outline. */
export const processPolygonData = <Pasture extends PastureOutline>(
  pastures: readonly Pasture[] = [],
) =>
  pastures.filter(
    ({ polygon, centralLat, centralLon }) =>
      polygon?.length && centralLat != null && centralLon != null,
  );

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

export type AreaUnit = 'acres' | 'hectares';

const SQUARE_METRES_PER_HECTARE = 10_000;

/** Returns the unit of area for a label from the ranch's settings, such as "ha" or "Acres". */
export const parseAreaUnit = (label: string): AreaUnit =>
  /^h/i.test(label) ? 'hectares' : 'acres';

/**
 * Formats the area of a pasture for a form field: `formatAcresInUnit(12.5, 'Acres')` returns
 * "12.500".
 */
export const formatAcresInUnit = (acres: number, label: string) =>
  (parseAreaUnit(label) === 'acres'
    ? acres
    : (acres * meterSquarePerAcre) / SQUARE_METRES_PER_HECTARE
  ).toFixed(3);
