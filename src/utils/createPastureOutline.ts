import { area } from '@turf/area';
import { meterSquarePerAcre } from '@/constants/squareMetersPerAcre';
import type { Position } from '@/platform/maps';
import { closeOutline, moveLongitudeNear, type OutlineCorner } from './pastureOutlines';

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
