import type { Position } from '@/platform/maps';

type Line = readonly [from: Position, to: Position];

/**
 * Returns the lines that connect the corners of an outline, including the line from the last corner
 * to the first.
 */
const linesOf = (corners: readonly Position[]) =>
  corners.map((corner, at): Line => [corner, corners[(at + 1) % corners.length] ?? corner]);

/**
 * Returns a positive number if a position is on the left side of a line, and a negative one if it
 * is on the right side.
 */
const side = ([x, y]: Position, [[fromX, fromY], [toX, toY]]: Line) =>
  (toX - fromX) * (y - fromY) - (toY - fromY) * (x - fromX);

/** Returns whether two lines cross. Returns false if they only share an end. */
const cross = (first: Line, second: Line) =>
  side(first[0], second) * side(first[1], second) < 0 &&
  side(second[0], first) * side(second[1], first) < 0;

/**
 * Returns whether any lines of a pasture's outline cross. The area of such an outline can't be
 * calculated.
 */
export const isSelfIntersecting = (corners: readonly Position[]) =>
  linesOf(corners).some((line, at, lines) =>
    lines.slice(at + 1).some((other) => cross(line, other)),
  );

/** Returns the distance between a position and a line, in degrees of latitude. */
function distance([x, y]: Position, [[fromX, fromY], [toX, toY]]: Line) {
  const longitudeScale = Math.cos((y * Math.PI) / 180);
  const [lineX, lineY] = [(toX - fromX) * longitudeScale, toY - fromY];
  const [pointX, pointY] = [(x - fromX) * longitudeScale, y - fromY];
  const share = (pointX * lineX + pointY * lineY) / (lineX ** 2 + lineY ** 2 || 1);
  const nearest = Math.min(Math.max(share, 0), 1);
  return Math.hypot(pointX - nearest * lineX, pointY - nearest * lineY);
}

/** Adds a corner to an outline by inserting it into the nearest line. */
function insertIntoNearestLine(corners: readonly Position[], at: Position): Position[] {
  const distances = linesOf(corners).map((line) => distance(at, line));
  const next = distances.indexOf(Math.min(...distances)) + 1;
  return [...corners.slice(0, next), at, ...corners.slice(next)];
}

/**
 * Adds a corner after the last corner of a finished outline. If lines of the outline would then
 * cross, the corner is inserted into the nearest line instead.
 */
export function insertCornerAvoidingCrossings(
  corners: readonly Position[],
  at: Position,
): Position[] {
  const appended = [...corners, at];
  if (!isSelfIntersecting(appended)) return appended;
  const inserted = insertIntoNearestLine(corners, at);
  return isSelfIntersecting(inserted) ? appended : inserted;
}
