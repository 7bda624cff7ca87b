import type { Position } from '@/platform/maps';
import {
  type DrawingEvent,
  drawingOfStoredOutline,
  drawingReducer,
  emptyDrawing,
  hasCrossingLines,
} from './outlineDrawing';

/** A square, from its south-west corner on. */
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

test('an outline is drawn, closed, gone on with and deleted', () => {
  const drawn = after(emptyDrawing, tap(a), 'begin', tap(a), tap(b), 'close', tap(c));
  expect(drawn).toMatchObject({ step: 'drawing', corners: [a, b, c], land: [], dots: true });

  const closed = after(drawn, 'close', tap(d));
  expect(closed).toMatchObject({
    step: 'closed',
    corners: [a, b, c],
    land: [a, b, c],
    dots: false,
  });

  // The tint shows the old land until the new corner is closed in.
  const again = after(closed, 'edit', tap(d));
  expect(again).toMatchObject({ corners: [a, b, c, d], land: [a, b, c], dots: true });

  // A slip of the thumb is taken back; too few corners hold no land.
  expect(after(again, 'undo')).toMatchObject({ corners: [a, b, c], land: [a, b, c] });
  expect(after(again, 'undo', 'undo')).toMatchObject({ corners: [a, b], land: [] });

  const anew = after(again, 'clear', tap(d));
  expect(anew).toMatchObject({ step: 'drawing', corners: [d], land: [] });
});

test('corners across the 180th meridian stay beside each other', () => {
  const drawn = after(emptyDrawing, 'begin', tap([179, 0]), tap([-179, 0]), tap([-179, 2]));
  expect(drawn.corners).toEqual([
    [179, 0],
    [181, 0],
    [181, 2],
  ]);
});

test('a stored outline is there until it is edited', () => {
  const stored = drawingOfStoredOutline([a, b, c]);
  expect(after(stored, tap(d))).toEqual(stored);
  expect(after(stored, 'edit', tap(d), 'close').land).toEqual([a, b, c, d]);
  expect(drawingOfStoredOutline([]).land).toEqual([]);
});

const square = drawingOfStoredOutline([a, b, c, d]);

test.each<[string, Position, Position[]]>([
  ['beyond the north fence', [2, 5], [a, b, c, [2, 5], d]],
  ['beyond the east fence', [5, 1], [a, b, [5, 1], c, d]],
  ['beyond the fence that leads back', [-1, 3], [a, b, c, d, [-1, 3]]],
])('one more corner %s widens the land there', (_, at, corners) => {
  const wider = after(square, 'edit', tap(at));
  expect(wider.corners).toEqual(corners);
  expect(after(wider, 'close').land).toEqual(corners);
  expect(after(wider, 'close', 'edit', 'undo').corners).toEqual([a, b, c, d]);
});

test('an outline that crosses itself is not closed, until its last corner is taken back', () => {
  const bow = after(emptyDrawing, 'begin', tap(a), tap(c), tap(b), tap(d));
  expect([hasCrossingLines(bow), after(bow, 'close')]).toEqual([true, bow]);
  expect(after(bow, 'undo', 'close').land).toEqual([a, c, b]);

  // Somebody who corrects only the name of a location is not held up.
  const old = drawingOfStoredOutline([a, c, b, d]);
  expect([hasCrossingLines(old), hasCrossingLines(after(old, 'edit', tap([5, 5])))]).toEqual([
    false,
    true,
  ]);
});

test('a double tap sets no corner and takes none', () => {
  const drawn = after(emptyDrawing, 'begin', tap(a), tap(b));
  expect(after(drawn, tap(c), 'doubleTap').corners).toEqual([a, b]);
  expect(after(square, tap(c), 'doubleTap')).toEqual(square);
});
