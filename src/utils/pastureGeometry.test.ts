import type { Position } from '@/platform/maps';
import { adjustPadding, calculateDistance, getDynamicZoomLevel } from './mapZoomAndPadding';
import {
  calculateBoundingBoxWithMapView,
  calculateInfoCardOffset,
  calculatePolygonArea,
  getOutlineCorners,
  parsePolygon,
  processPolygonData,
} from './pastureGeometry';

/**
 * Returns a position on the equator, the given number of kilometres east of the position [0, 0].
 */
const east = (kilometres: number): Position => [kilometres / 111.19492664455873, 0];

test('computes distances, and chooses zoom and padding by distance', () => {
  expect(calculateDistance([0, 0], [0, 1])).toBeCloseTo(111.1949, 4);
  expect(calculateDistance([0, 0], [1, 0])).toBeCloseTo(111.1949, 4);

  const zooms = [0, 0.99, 1.01, 4.99, 5.01].map((km) => getDynamicZoomLevel([0, 0], east(km)));
  expect(zooms).toEqual([14, 14, 12, 12, 10]);

  const paddings = [0.003, 0.0032, 0.0318, Number.NEGATIVE_INFINITY].map((side) => {
    const { paddingTop, paddingBottom, paddingLeft, paddingRight } = adjustPadding([
      0,
      0,
      side,
      side,
    ]);
    return [paddingTop, paddingRight, paddingBottom, paddingLeft].join(' ');
  });
  expect(paddings).toEqual(['30 30 30 30', '50 50 50 50', '80 50 80 50', '80 50 80 50']);
});

test('converts corners to a stored outline with area and centre, and back', () => {
  // A square pasture with sides of half a mile has an area of 160 acres.
  const [x, y] = [-98.67, 36.75];
  const tall = 804.672 / 111_195;
  const wide = tall / Math.cos((y * Math.PI) / 180);
  const corners: Position[] = [
    [x, y],
    [x + wide, y],
    [x + wide, y + tall],
    [x, y + tall],
  ];
  const outline = calculatePolygonArea(corners);
  if (!outline) throw new Error('Four corners hold land.');
  expect(Math.abs(outline.polyArea / 160 - 1)).toBeLessThan(0.005);
  expect([outline.centralLon, outline.centralLat]).toEqual([
    expect.closeTo(x + wide / 2),
    expect.closeTo(y + tall / 2),
  ]);
  expect(outline.polygon).toHaveLength(5);
  expect(outline.polygon[0]).toEqual({ item1: y, item2: x });
  expect(outline.polygon[4]).toEqual(outline.polygon[0]);
  expect(getOutlineCorners(outline.polygon)).toEqual(corners);
  expect(parsePolygon(outline.polygon).slice(0, 5)).toEqual([...corners, corners[0]]);

  // In this test, the user has tapped the same corner of a pasture twice, so the outline contains
  // it twice.
  const twice = calculatePolygonArea([
    ...([
      [0, 0],
      [2, 0],
      [2, 2],
      [2, 2],
    ] as Position[]),
  ]);
  expect(twice).toMatchObject({ centralLon: 1.5, centralLat: 1 });
  expect(calculatePolygonArea(corners.slice(0, 2))).toBe(0);
});

test('an outline across the 180th meridian stays in one piece', () => {
  const size = (corners: Position[]) => (calculatePolygonArea(corners) || { polyArea: 0 }).polyArea;
  const square = (west: number, east: number): Position[] => [
    [west, -17],
    [east, -17],
    [east, -16.99],
    [west, -16.99],
  ];
  const outline = calculatePolygonArea(square(179.99, 180.02));
  if (!outline) throw new Error('Four corners hold land.');
  expect(outline.polyArea).toBeCloseTo(size(square(10, 10.03)));
  expect(outline.centralLon).toBeCloseTo(-179.995);
  expect(outline.polygon.map(({ item2 }) => Number(item2.toFixed(3)))).toEqual([
    179.99, -179.98, -179.98, 179.99, 179.99,
  ]);

  expect(size(getOutlineCorners(outline.polygon))).toBeCloseTo(outline.polyArea);
  const east = { polygon: [{ item1: -17, item2: -179.9 }] };
  const [from, , to] = calculateBoundingBoxWithMapView([outline, east]);
  expect([from, to]).toEqual([expect.closeTo(179.99), expect.closeTo(180.1)]);
  expect(calculateInfoCardOffset(outline.polygon)[0]).toBeCloseTo(180.005);
});

test('the bounding box contains all pastures that have an outline', () => {
  const at = (item1: number, item2: number) => ({ item1, item2 });
  const middle = { centralLat: 1, centralLon: 1 };
  const south = { ...middle, polygon: [at(10, 20), at(11, 21), at(10, 22), at(10, 20)] };
  const north = { ...middle, polygon: [at(12, 19), at(13, 19), at(13, 20), at(12, 19)] };
  const bare = { ...middle, polygon: [] };
  const unread = { ...middle, polygon: null };
  const all = [south, bare, unread, north];
  expect(calculateBoundingBoxWithMapView(all)).toEqual([19, 10, 22, 13]);
  expect(processPolygonData([...all, { ...south, centralLon: null }])).toEqual([south, north]);
  expect(calculateInfoCardOffset(south.polygon)).toEqual([21, 10.5]);
});
