import type { RanchStore } from '../store/ranchStore';

const METERS_PER_DEGREE = 111_320;
const SQUARE_METERS_PER_ACRE = 4046.85642;

/** Coordinates of the south-western corner of the demo ranch, in Wisconsin. */
const RANCH_CORNER = { lat: 43.5512, lon: -90.8921 };

type Point = readonly [east: number, north: number];

/**
 * Corners of the pastures, in meters east and north of the ranch's south-western corner. Each text
 * is a row of corners from west to east. Neighboring pastures share their corners, so that there
 * are no gaps between the pastures.
 */
const PASTURE_CORNERS = [
  '0,15 430,-10 650,20 1000,0',
  '-20,360 440,330 655,350 1030,335',
  '10,560 425,540 640,555 1010,590',
  '-15,1000 405,1030 665,990 1025,1010',
].map((row) => row.split(' ').map((corner) => corner.split(',').map(Number) as unknown as Point));

/**
 * Pastures of the demo ranch. The south-western corner of each pasture is an index in
 * `PASTURE_CORNERS`.
 */
const PASTURES = [
  { name: 'Creek Meadow', row: 0, column: 0, ownership: 1 },
  { name: 'Calf Pasture', row: 0, column: 1, ownership: 1 },
  { name: 'Home Paddock', row: 0, column: 2, ownership: 1 },
  { name: 'Dry Cow Lot', row: 1, column: 0, ownership: 1 },
  { name: 'Heifer Hill', row: 1, column: 2, ownership: 1 },
  { name: 'North Forty', row: 2, column: 0, ownership: 4 },
  { name: 'Oak Ridge', row: 2, column: 1, ownership: 1 },
  { name: 'Sunset Field', row: 2, column: 2, ownership: 3 },
] as const;

export type PastureName = (typeof PASTURES)[number]['name'];

const YEARLY_PAYMENT = 2;
/** Yearly cost of a pasture in dollars, by the type of ownership. */
const COST_BY_OWNERSHIP: Record<number, number> = { 3: 4200, 4: 96000 };

const toCoordinates = ([east, north]: Point) => ({
  item1: round(RANCH_CORNER.lat + north / METERS_PER_DEGREE),
  item2: round(
    RANCH_CORNER.lon + east / (METERS_PER_DEGREE * Math.cos((RANCH_CORNER.lat * Math.PI) / 180)),
  ),
});

const round = (degrees: number) => Math.round(degrees * 1e6) / 1e6;

/** Calculates the area of a pasture from its corners by the shoelace formula. */
const areaInAcres = (points: Point[]) => {
  const doubleArea = points.reduce((sum, [x, y], index) => {
    const [nextX, nextY] = points[(index + 1) % points.length] ?? [x, y];
    return sum + x * nextY - nextX * y;
  }, 0);
  return Math.abs(doubleArea) / 2 / SQUARE_METERS_PER_ACRE;
};

const cornerAt = (row: number, column: number) => PASTURE_CORNERS[row]?.[column] ?? [0, 0];

/** Adds the pastures of the demo ranch. Returns the pasture ids by name. */
export const addDemoPastures = (ranch: RanchStore, paidOn: string) =>
  Object.fromEntries(
    PASTURES.map(({ name, row, column, ownership }) => {
      const points = [
        cornerAt(row, column),
        cornerAt(row, column + 1),
        cornerAt(row + 1, column + 1),
        cornerAt(row + 1, column),
      ] as Point[];
      const center = toCoordinates([
        points.reduce((sum, [east]) => sum + east / 4, 0),
        points.reduce((sum, [, north]) => sum + north / 4, 0),
      ]);
      const cost = COST_BY_OWNERSHIP[ownership] ?? 0;
      const { id } = ranch.add('pasture', {
        name,
        description: '',
        acres: areaInAcres(points).toFixed(3),
        cost,
        paymentDate: cost ? paidOn : null,
        pastureFrequencyId: cost ? YEARLY_PAYMENT : null,
        pastureOwnershipId: ownership,
        centralLat: center.item1,
        centralLon: center.item2,
        polygon: [...points, points[0] as Point].map(toCoordinates),
      });
      return [name, id];
    }),
  ) as Record<PastureName, number>;
