import { area } from '@turf/area';
import { meterSquarePerAcre } from '@/constants/appConstants';
import type { BoundingBox, Padding, Position } from '@/platform/maps';

/** A corner of a pasture as the server stores it. */
export interface OutlinePoint {
  /** Latitude of the corner. */
  item1: number;
  /** Longitude of the corner. */
  item2: number;
}

/** The outline data that is stored with a pasture. */
interface Outline {
  /** Area in acres, also if the ranch uses hectares. */
  polyArea: number;
  centralLat: number;
  centralLon: number;
  /**
   * The corners in the order in which the user set them. The first corner is repeated at the end.
   */
  polygon: OutlinePoint[];
}

interface PastureOutline {
  polygon?: OutlinePoint[] | null;
  centralLat?: number | null;
  centralLon?: number | null;
}

/**
 * Shifts the longitude of a position by full turns until it is within 180° of `longitude`: near
 * 179°, -179° becomes 181°. Without this, land across the 180th meridian would be split into two
 * parts.
 */
export const unwrapLongitude = (longitude: number, [x, y]: Position): Position => [
  x - 360 * Math.round((x - longitude) / 360),
  y,
];

const EARTH_RADIUS_KM = 6371;
const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** Returns the distance between two positions in kilometres, as the crow flies. */
export function calculateDistance([fromX, fromY]: Position, [toX, toY]: Position) {
  const up = Math.sin(radians(toY - fromY) / 2);
  const along = Math.sin(radians(toX - fromX) / 2);
  const h = up ** 2 + Math.cos(radians(fromY)) * Math.cos(radians(toY)) * along ** 2;
  return EARTH_RADIUS_KM * 2 * Math.atan2(Math.sqrt(h), Math.sqrt(1 - h));
}

/** Returns a zoom level at which both positions are visible on the map. */
export function getDynamicZoomLevel(from: Position, to: Position) {
  const distance = calculateDistance(from, to);
  if (distance < 1) return 14;
  return distance < 5 ? 12 : 10;
}

/**
 * Returns the bounding box of positions. Without positions, the box is invalid: its values are
 * infinite.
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
 * Returns the padding around a box on the map. Larger areas need more space for the name labels at
 * the edge.
 */
export function adjustPadding([west, south, east, north]: BoundingBox): Padding {
  const diagonal = calculateDistance([west, south], [east, north]);
  if (diagonal < 0.5) return toPadding(30, 30);
  return diagonal < 5 ? toPadding(50, 50) : toPadding(80, 50);
}

/** Repeats the first corner at the end, as GeoJSON requires. */
export const closeRing = (corners: readonly Position[]) => [...corners, ...corners.slice(0, 1)];

const mean = (values: number[]) => values.reduce((sum, value) => sum + value, 0) / values.length;

/** Converts a longitude to the range from -180 to 180, in which longitudes are stored. */
const normalizeLongitude = (at: Position) => unwrapLongitude(0, at);

/**
 * Returns the outline data for the corners that the user set, or 0 for fewer than three corners.
 */
export function calculatePolygonArea(corners: readonly Position[] = []): Outline | 0 {
  if (corners.length < 3) return 0;
  const ring = closeRing(corners);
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

/** Converts stored corners to positions whose longitudes are all near that of the first corner. */
const toPositions = (points: readonly OutlinePoint[]) =>
  points.map(({ item1, item2 }) => unwrapLongitude(points[0]?.item2 ?? 0, [item2, item1]));

/** Converts a stored outline to a closed ring of positions for the map. */
export function parsePolygon(points: unknown): Position[] {
  if (Array.isArray(points)) return closeRing(toPositions(points));
  console.log('Error parsing polygon:', points);
  return [];
}

/** Returns the corners of a stored outline, without the repeated first corner. */
export const outlineCorners = (points: readonly OutlinePoint[] | null | undefined) =>
  toPositions((points ?? []).slice(0, -1));

/** Returns the bounding box of several pastures. Pastures without an outline are ignored. */
export const calculateBoundingBoxWithMapView = (pastures: readonly PastureOutline[]) =>
  calculateBoundingBox(toPositions(pastures.flatMap(({ polygon }) => polygon ?? [])));

/** Returns the pastures that have an outline and a centre, so that the map can show them. */
export const processPolygonData = <Pasture extends PastureOutline>(
  pastures: readonly Pasture[] = [],
) =>
  pastures.filter(
    ({ polygon, centralLat, centralLon }) =>
      polygon?.length && centralLat != null && centralLon != null,
  );

/** Returns the centre of an outline's bounding box. The map shows the pasture's name there. */
export function calculateInfoCardOffset(points: readonly OutlinePoint[]): Position {
  const [west, south, east, north] = calculateBoundingBox(toPositions(points));
  return [(west + east) / 2, (south + north) / 2];
}
