import { area } from '@turf/area';
import { meterSquarePerAcre } from '@/constants/appConstants';
import type { BoundingBox, Padding, Position } from '@/platform/maps';

/** A corner of a pasture as it is stored: latitude first, unlike a position on the map. */
export interface OutlinePoint {
  /** Latitude. */
  item1: number;
  /** Longitude. */
  item2: number;
}

/** What a pasture keeps of its outline. */
interface Outline {
  /** Acres, whatever unit the ranch prefers. */
  polyArea: number;
  centralLat: number;
  centralLon: number;
  /** The corners in the order in which they were set, the first once more as the last. */
  polygon: OutlinePoint[];
}

interface Mapped {
  polygon?: OutlinePoint[] | null;
  centralLat?: number | null;
  centralLon?: number | null;
}

/**
 * The same position written at most half a turn from a longitude: next to 179° is 181°, not -179°.
 * Land across the 180th meridian is in one piece only then.
 */
export const unwrapLongitude = (longitude: number, [x, y]: Position): Position => [
  x - 360 * Math.round((x - longitude) / 360),
  y,
];

const EARTH_RADIUS_KM = 6371;
const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** Kilometres as the crow flies. */
export function calculateDistance([fromX, fromY]: Position, [toX, toY]: Position) {
  const up = Math.sin(radians(toY - fromY) / 2);
  const along = Math.sin(radians(toX - fromX) / 2);
  const h = up ** 2 + Math.cos(radians(fromY)) * Math.cos(radians(toY)) * along ** 2;
  return EARTH_RADIUS_KM * 2 * Math.atan2(Math.sqrt(h), Math.sqrt(1 - h));
}

/** The zoom at which two positions stand on one map. */
export function getDynamicZoomLevel(from: Position, to: Position) {
  const distance = calculateDistance(from, to);
  if (distance < 1) return 14;
  return distance < 5 ? 12 : 10;
}

/** The box of no positions is no valid one. */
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

const around = (vertical: number, sides: number): Padding => ({
  paddingTop: vertical,
  paddingBottom: vertical,
  paddingLeft: sides,
  paddingRight: sides,
});

/** The larger the land, the more room its name plates need at the edge. */
export function adjustPadding([west, south, east, north]: BoundingBox): Padding {
  const diagonal = calculateDistance([west, south], [east, north]);
  if (diagonal < 0.5) return around(30, 30);
  return diagonal < 5 ? around(50, 50) : around(80, 50);
}

/** The corners with the first once more as the last, as GeoJSON draws land. */
export const closeRing = (corners: readonly Position[]) => [...corners, ...corners.slice(0, 1)];

const mean = (values: number[]) => values.reduce((sum, value) => sum + value, 0) / values.length;

/** Longitudes are stored from -180 to 180. */
const onEarth = (at: Position) => unwrapLongitude(0, at);

/** What is stored of the corners that were set; 0 where they are too few to hold land. */
export function calculatePolygonArea(corners: readonly Position[] = []): Outline | 0 {
  if (corners.length < 3) return 0;
  const ring = closeRing(corners);
  const [centralLon, centralLat] = onEarth([
    mean(corners.map(([longitude]) => longitude)),
    mean(corners.map(([, latitude]) => latitude)),
  ]);
  return {
    polyArea: area({ type: 'Polygon', coordinates: [ring] }) / meterSquarePerAcre,
    centralLat,
    centralLon,
    polygon: ring.map(onEarth).map(([item2, item1]) => ({ item1, item2 })),
  };
}

/** Stored corners as positions, all next to the first one. */
const positions = (points: readonly OutlinePoint[]) =>
  points.map(({ item1, item2 }) => unwrapLongitude(points[0]?.item2 ?? 0, [item2, item1]));

/** A stored outline as a ring that can be drawn. */
export function parsePolygon(points: unknown): Position[] {
  if (Array.isArray(points)) return closeRing(positions(points));
  console.log('Error parsing polygon:', points);
  return [];
}

/** The corners of a stored outline, each once. */
export const outlineCorners = (points: readonly OutlinePoint[] | null | undefined) =>
  positions((points ?? []).slice(0, -1));

/** The box around the outlines of many pastures; one without an outline does not count. */
export const calculateBoundingBoxWithMapView = (pastures: readonly Mapped[]) =>
  calculateBoundingBox(positions(pastures.flatMap(({ polygon }) => polygon ?? [])));

/** The pastures that can be shown on a map. */
export const processPolygonData = <Pasture extends Mapped>(pastures: readonly Pasture[] = []) =>
  pastures.filter(
    ({ polygon, centralLat, centralLon }) =>
      polygon?.length && centralLat != null && centralLon != null,
  );

/** The middle of the box around an outline, where its name plate stands. */
export function calculateInfoCardOffset(points: readonly OutlinePoint[]): Position {
  const [west, south, east, north] = calculateBoundingBox(positions(points));
  return [(west + east) / 2, (south + north) / 2];
}
