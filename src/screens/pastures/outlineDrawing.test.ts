import type { Position } from '@/platform/maps';
import {
  createDrawingFromOutline,
  type DrawingEvent,
  drawingReducer,
  emptyDrawing,
  hasCrossingLines,
} from './outlineDrawing';

/** The four corners of a square pasture, starting in the south-west. */
const [a, b, c, d]: [Position, Position, Position, Position] = [
  [0, 0],
  [4, 0],
  [4, 4],
  [0, 4],
];
const tap = (at: Position): DrawingEvent => ({ type: 'tap', at });
const after = (
  start = emptyDrawing,
  ...events: (DrawingEvent | Exclude<DrawingEvent, { at: Position }>['type'])[]
) =>
  events
    .map((event) => (typeof event === 'string' ? { type: event } : event))
    .reduce(drawingReducer, start);

test('an outline can be drawn, closed, edited and deleted', () => {
  const drawn = after(emptyDrawing, tap(a), 'begin', tap(a), tap(b), 'close', tap(c));
  expect(drawn).toMatchObject({
    step: 'drawing',
    corners: [a, b, c],
    closedCorners: [],
    showsCorners: true,
  });

  const closed = after(drawn, 'close', tap(d));
  expect(closed).toMatchObject({
    step: 'closed',
    corners: [a, b, c],
    closedCorners: [a, b, c],
    showsCorners: false,
  });

  // While the user edits a finished outline, the coloured area on the map stays the same. It
  // changes when the user presses "OK".
  const edited = after(closed, 'edit', tap(d));
  expect(edited).toMatchObject({
    corners: [a, b, c, d],
    closedCorners: [a, b, c],
    showsCorners: true,
  });

  // Undo removes the corner that was added last. An outline with fewer than three corners has no
  // area.
  expect(after(edited, 'undo')).toMatchObject({ corners: [a, b, c], closedCorners: [a, b, c] });
  expect(after(edited, 'undo', 'undo')).toMatchObject({ corners: [a, b], closedCorners: [] });

  const redrawn = after(edited, 'clear', tap(d));
  expect(redrawn).toMatchObject({ step: 'drawing', corners: [d], closedCorners: [] });

  // The form of the next new pasture starts like this.
  expect(after(closed, 'clear')).toMatchObject({ step: 'waiting', corners: [], closedCorners: [] });
});

test('an outline can cross the 180th meridian', () => {
  const drawn = after(emptyDrawing, 'begin', tap([179, 0]), tap([-179, 0]), tap([-179, 2]));
  expect(drawn.corners).toEqual([
    [179, 0],
    [181, 0],
    [181, 2],
  ]);
});

test('taps change a stored outline only after "edit"', () => {
  const stored = createDrawingFromOutline([a, b, c]);
  expect(after(stored, tap(d))).toEqual(stored);
  expect(after(stored, 'edit', tap(d), 'close').closedCorners).toEqual([a, b, c, d]);
  expect(createDrawingFromOutline([]).closedCorners).toEqual([]);
});

const square = createDrawingFromOutline([a, b, c, d]);

test.each<[string, Position, Position[]]>([
  ['beyond the north fence', [2, 5], [a, b, c, [2, 5], d]],
  ['beyond the east fence', [5, 1], [a, b, [5, 1], c, d]],
  ['beyond the line from the last corner to the first', [-1, 3], [a, b, c, d, [-1, 3]]],
])('a new corner %s extends the outline there', (_, at, corners) => {
  const wider = after(square, 'edit', tap(at));
  expect(wider.corners).toEqual(corners);
  expect(after(wider, 'close').closedCorners).toEqual(corners);
  expect(after(wider, 'close', 'edit', 'undo').corners).toEqual([a, b, c, d]);
});

test('an outline with crossing lines can be closed only after undo', () => {
  const crossing = after(emptyDrawing, 'begin', tap(a), tap(c), tap(b), tap(d));
  expect([hasCrossingLines(crossing), after(crossing, 'close')]).toEqual([true, crossing]);
  expect(after(crossing, 'undo', 'close').closedCorners).toEqual([a, c, b]);

  // If lines of a stored outline cross, that is an error only after the outline was changed. Until
  // then, the pasture can still be renamed.
  const storedCrossing = createDrawingFromOutline([a, c, b, d]);
  expect([
    hasCrossingLines(storedCrossing),
    hasCrossingLines(after(storedCrossing, 'edit', tap([5, 5]))),
  ]).toEqual([false, true]);
});

test('a double tap neither adds nor removes a corner', () => {
  const drawn = after(emptyDrawing, 'begin', tap(a), tap(b));
  expect(after(drawn, tap(c), 'doubleTap').corners).toEqual([a, b]);
  expect(after(square, tap(c), 'doubleTap')).toEqual(square);
});
