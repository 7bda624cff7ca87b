import type { BoundingBox } from '@/platform/maps';
import { createMapGridLines } from './createMapGridLines';

/**
 * Returns whether at least two grid lines, and so one whole square, lie between two edges of the
 * map.
 */
const hasWholeSquare = (lines: Set<number>, low: number, high: number) =>
  [...lines].filter((line) => line >= low && line <= high).length > 1;

test.each(['acres', 'hectares'] as const)(
  'at least one whole square is visible at every zoom level, in %s',
  (unit) => {
    const shapes = [0.6, 1, 1.7];
    // Test data: widths of the visible part of the map in degrees, from a few metres to several
    // states.
    const widths = Array.from({ length: 100 }, (_, n) => 0.0001 * 1.12 ** n);
    const views = shapes.flatMap((shape) =>
      widths.map((width): BoundingBox => [-98.7, 36.7, -98.7 + width, 36.7 + width * shape]),
    );
    const viewsWithoutSquare = views.filter((view) => {
      const grid = createMapGridLines(view, unit);
      const [west, south, east, north] = view;
      const corners = grid?.lines.coordinates ?? [];
      const verticalLines = new Set(
        corners.filter(([a, b]) => a?.[0] === b?.[0]).map(([a]) => a?.[0] ?? 0),
      );
      const horizontalLines = new Set(
        corners.filter(([a, b]) => a?.[1] === b?.[1]).map(([a]) => a?.[1] ?? 0),
      );
      return (
        !hasWholeSquare(verticalLines, west, east) || !hasWholeSquare(horizontalLines, south, north)
      );
    });
    expect(viewsWithoutSquare).toEqual([]);
  },
);
