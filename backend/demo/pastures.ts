import type { RanchStore } from '../store/ranchStore';

const METERS_PER_DEGREE = 111_320;
const SQUARE_METERS_PER_ACRE = 4046.85642;

/** The ranch lies among the dairy farms of south-western Wisconsin. */
const CORNER = { lat: 43.5512, lon: -90.8921 };

type Point = readonly [east: number, north: number];

/**
 * Corners of the fields in meters from the ranch's south-western corner, row by row from the south.
 * Neighbours share them, so that no gap is left between two fences.
 */
const CORNERS = [
  '0,15 430,-10 650,20 1000,0',
  '-20,360 440,330 655,350 1030,335',
  '10,560 425,540 640,555 1010,590',
  '-15,1000 405,1030 665,990 1025,1010',
].map((row) => row.split(' ').map((corner) => corner.split(',').map(Number) as unknown as Point));

/** Where each field's south-western corner stands; the middle of the ranch is the yard. */
const FIELDS = [
  { name: 'Creek Meadow', row: 0, column: 0, ownership: 1 },
  { name: 'Calf Pasture', row: 0, column: 1, ownership: 1 },
  { name: 'Home Paddock', row: 0, column: 2, ownership: 1 },
  { name: 'Dry Cow Lot', row: 1, column: 0, ownership: 1 },
  { name: 'Heifer Hill', row: 1, column: 2, ownership: 1 },
  { name: 'North Forty', row: 2, column: 0, ownership: 4 },
  { name: 'Oak Ridge', row: 2, column: 1, ownership: 1 },
  { name: 'Sunset Field', row: 2, column: 2, ownership: 3 },
] as const;

export type PastureName = (typeof FIELDS)[number]['name'];

const YEARLY = 2;
const COSTS: Record<number, number> = { 3: 4200, 4: 96000 };

const onMap = ([east, north]: Point) => ({
  item1: round(CORNER.lat + north / METERS_PER_DEGREE),
  item2: round(CORNER.lon + east / (METERS_PER_DEGREE * Math.cos((CORNER.lat * Math.PI) / 180))),
});

const round = (degrees: number) => Math.round(degrees * 1e6) / 1e6;

/** The shoelace formula. */
const acres = (points: Point[]) => {
  const doubled = points.reduce((sum, [x, y], index) => {
    const [nextX, nextY] = points[(index + 1) % points.length] ?? [x, y];
    return sum + x * nextY - nextX * y;
  }, 0);
  return Math.abs(doubled) / 2 / SQUARE_METERS_PER_ACRE;
};

const corner = (row: number, column: number) => CORNERS[row]?.[column] ?? [0, 0];

/** Fences the ranch in; gives the ids of the fields by name. */
export const addDemoPastures = (ranch: RanchStore, paidOn: string) =>
  Object.fromEntries(
    FIELDS.map(({ name, row, column, ownership }) => {
      const points = [
        corner(row, column),
        corner(row, column + 1),
        corner(row + 1, column + 1),
        corner(row + 1, column),
      ] as Point[];
      const middle = onMap([
        points.reduce((sum, [east]) => sum + east / 4, 0),
        points.reduce((sum, [, north]) => sum + north / 4, 0),
      ]);
      const cost = COSTS[ownership] ?? 0;
      const { id } = ranch.add('pasture', {
        name,
        description: '',
        acres: acres(points).toFixed(3),
        cost,
        paymentDate: cost ? paidOn : null,
        pastureFrequencyId: cost ? YEARLY : null,
        pastureOwnershipId: ownership,
        centralLat: middle.item1,
        centralLon: middle.item2,
        polygon: [...points, points[0] as Point].map(onMap),
      });
      return [name, id];
    }),
  ) as Record<PastureName, number>;
