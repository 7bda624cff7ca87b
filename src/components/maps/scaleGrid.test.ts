import type { BoundingBox } from '@/platform/maps';
import { scaleGrid } from './scaleGrid';

/** Whether two neighbouring lines lie between these edges. */
const holdsOne = (lines: Set<number>, low: number, high: number) =>
  [...lines].filter((line) => line >= low && line <= high).length > 1;

test.each(['acres', 'hectares'] as const)(
  'the square that the legend tells of is in sight, however near the land is: %s',
  (unit) => {
    const shapes = [0.6, 1, 1.7];
    // From a few steps to several states.
    const widths = Array.from({ length: 100 }, (_, n) => 0.0001 * 1.12 ** n);
    const views = shapes.flatMap((shape) =>
      widths.map((width): BoundingBox => [-98.7, 36.7, -98.7 + width, 36.7 + width * shape]),
    );
    const blind = views.filter((view) => {
      const drawn = scaleGrid(view, unit);
      const [west, south, east, north] = view;
      const corners = drawn?.lines.coordinates ?? [];
      const upright = new Set(
        corners.filter(([a, b]) => a?.[0] === b?.[0]).map(([a]) => a?.[0] ?? 0),
      );
      const level = new Set(
        corners.filter(([a, b]) => a?.[1] === b?.[1]).map(([a]) => a?.[1] ?? 0),
      );
      return !holdsOne(upright, west, east) || !holdsOne(level, south, north);
    });
    expect(blind).toEqual([]);
  },
);
