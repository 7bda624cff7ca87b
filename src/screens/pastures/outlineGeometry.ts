import type { Position } from '@/platform/maps';

type Line = readonly [from: Position, to: Position];

/** The lines around the land; the last one leads back to the first corner. */
const linesOf = (corners: readonly Position[]) =>
  corners.map((corner, at): Line => [corner, corners[(at + 1) % corners.length] ?? corner]);

/** Above 0 for what lies to the left of a line, below 0 to the right. */
const side = ([x, y]: Position, [[fromX, fromY], [toX, toY]]: Line) =>
  (toX - fromX) * (y - fromY) - (toY - fromY) * (x - fromX);

/** Lines that only meet at a corner don't cross. */
const cross = (one: Line, other: Line) =>
  side(one[0], other) * side(one[1], other) < 0 && side(other[0], one) * side(other[1], one) < 0;

/** Whether an outline crosses itself: nobody could say how much land it holds. */
export const isSelfIntersecting = (corners: readonly Position[]) =>
  linesOf(corners).some((line, at, lines) =>
    lines.slice(at + 1).some((other) => cross(line, other)),
  );

/** How far a position lies from a line, by the measure of the map. */
function distance([x, y]: Position, [[fromX, fromY], [toX, toY]]: Line) {
  const narrowing = Math.cos((y * Math.PI) / 180);
  const [along, up] = [(toX - fromX) * narrowing, toY - fromY];
  const [east, north] = [(x - fromX) * narrowing, y - fromY];
  const share = (east * along + north * up) / (along ** 2 + up ** 2 || 1);
  const nearest = Math.min(Math.max(share, 0), 1);
  return Math.hypot(east - nearest * along, north - nearest * up);
}

/** One more corner, between the two whose line is the nearest. */
function between(corners: readonly Position[], at: Position): Position[] {
  const distances = linesOf(corners).map((line) => distance(at, line));
  const next = distances.indexOf(Math.min(...distances)) + 1;
  return [...corners.slice(0, next), at, ...corners.slice(next)];
}

/**
 * A corner that is added to an outline which was closed before: after the last one, or, where its
 * lines would then cross, in the fence beside which it was set.
 */
export function insertCorner(corners: readonly Position[], at: Position): Position[] {
  const after = [...corners, at];
  if (!isSelfIntersecting(after)) return after;
  const beside = between(corners, at);
  return isSelfIntersecting(beside) ? after : beside;
}
