import type { MultiLineString } from 'geojson';
import type { BoundingBox, Position } from '@/platform/maps';
import type { AreaUnit } from '@/utils/pastureGeometry';

/** Sizes of the grid's squares that ranchers are familiar with: the side in metres, and a label. */
const SQUARE_SIZES = {
  acres: [
    [1.524, '5 ft'],
    [4.572, '15 ft'],
    [15.24, '50 ft'],
    [50.292, '165 ft'],
    [100.584, '2.5 acres · 330 ft'],
    [201.168, '10 acres · ⅛ mile'],
    [402.336, '40 acres · ¼ mile'],
    [804.672, '160 acres · ½ mile'],
    [1609.344, '640 acres · 1 mile'],
    [3218.688, '2 miles'],
    [9656.064, '6 miles'],
    [38_624.256, '24 miles'],
    [80_467.2, '50 miles'],
    [160_934.4, '100 miles'],
  ],
  hectares: [
    [2, '2 m'],
    [5, '5 m'],
    [20, '20 m'],
    [50, '50 m'],
    [100, '1 ha · 100 m'],
    [200, '4 ha · 200 m'],
    [500, '25 ha · 500 m'],
    [1000, '100 ha · 1 km'],
    [2000, '2 km'],
    [5000, '5 km'],
    [20_000, '20 km'],
    [50_000, '50 km'],
    [200_000, '200 km'],
  ],
} as const satisfies Record<AreaUnit, unknown>;

const METRES_PER_DEGREE = 111_195;
/**
 * Maximum number of grid squares along the shorter side of the map. At least two squares are always
 * visible, because each size of squares is at most four times the next smaller size.
 */
const MAX_SQUARES = 8;

function* multiples(step: number, low: number, high: number) {
  for (let n = Math.ceil(low / step); n * step <= high; n++) yield n * step;
}

/**
 * Returns the lines of a grid and the size of its squares, to estimate distances on a map without
 * satellite pictures. The lines have fixed positions and continue outside of the visible area, so
 * that they are there when the user moves the map. Returns undefined if the visible area is too
 * large even for the largest squares.
 */
export function createMapGridLines([west, south, east, north]: BoundingBox, unit: AreaUnit) {
  // The width of a degree of longitude depends on the latitude. The latitude is rounded, so that
  // the grid lines stay in place when the map moves a little.
  const longitudeScale = Math.cos((Math.round((south + north) / 2) * Math.PI) / 180);
  const shorterSide = Math.min((east - west) * longitudeScale, north - south) * METRES_PER_DEGREE;
  const squareSize = SQUARE_SIZES[unit].find(([side]) => shorterSide / side < MAX_SQUARES);
  if (!squareSize) return undefined;
  const [side, size] = squareSize;
  const latitudeStep = side / METRES_PER_DEGREE;
  const longitudeStep = latitudeStep / longitudeScale;

  const [left, right] = [2 * west - east, 2 * east - west];
  const [low, high] = [2 * south - north, 2 * north - south];
  const verticalLines = [...multiples(longitudeStep, left, right)].map((x): Position[] => [
    [x, low],
    [x, high],
  ]);
  const horizontalLines = [...multiples(latitudeStep, low, high)].map((y): Position[] => [
    [left, y],
    [right, y],
  ]);
  const lines: MultiLineString = {
    type: 'MultiLineString',
    coordinates: [...verticalLines, ...horizontalLines],
  };
  return { lines, size };
}
