import type { MultiLineString } from 'geojson';
import type { BoundingBox, Position } from '@/platform/maps';
import type { AreaUnit } from '@/utils/areas';

/** Squares whose size a rancher knows: a side in metres, and what it is called. */
const SQUARES = {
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
/** Of the shorter side. Each square is at most four times as wide as the next smaller one, so two always fit. */
const MOST_ACROSS = 8;

function* multiples(step: number, low: number, high: number) {
  for (let n = Math.ceil(low / step); n * step <= high; n++) yield n * step;
}

/**
 * Squares to measure by where there is no picture of the land, always in the same places, and drawn
 * beyond the edges so that a swipe finds them there. None for half a continent.
 */
export function scaleGrid([west, south, east, north]: BoundingBox, unit: AreaUnit) {
  // Meridians draw together towards the poles; one width serves a whole degree of latitude.
  const narrowing = Math.cos((Math.round((south + north) / 2) * Math.PI) / 180);
  const across = Math.min((east - west) * narrowing, north - south) * METRES_PER_DEGREE;
  const fitting = SQUARES[unit].find(([side]) => across / side < MOST_ACROSS);
  if (!fitting) return undefined;
  const [side, size] = fitting;
  const tall = side / METRES_PER_DEGREE;
  const wide = tall / narrowing;

  const [left, right] = [2 * west - east, 2 * east - west];
  const [low, high] = [2 * south - north, 2 * north - south];
  const upright = [...multiples(wide, left, right)].map((x): Position[] => [
    [x, low],
    [x, high],
  ]);
  const level = [...multiples(tall, low, high)].map((y): Position[] => [
    [left, y],
    [right, y],
  ]);
  const lines: MultiLineString = { type: 'MultiLineString', coordinates: [...upright, ...level] };
  return { lines, size };
}
