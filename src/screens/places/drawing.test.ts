import type { Position } from '@/platform/maps';
import { type DrawingEvent, drawingReducer, newDrawing, storedDrawing } from './drawing';

const [a, b, c, d] = ['a', 'b', 'c', 'd'] as unknown as [Position, Position, Position, Position];
const tap = (at: Position): DrawingEvent => ({ type: 'tap', at });
const after = (
  start = newDrawing,
  ...events: (DrawingEvent | Exclude<DrawingEvent, { at: Position }>['type'])[]
) =>
  events
    .map((event) => (typeof event === 'string' ? { type: event } : event))
    .reduce(drawingReducer, start);

test('an outline is drawn, closed, gone on with and deleted', () => {
  const drawn = after(newDrawing, tap(a), 'begin', tap(a), tap(b), 'close', tap(c));
  expect(drawn).toMatchObject({ step: 'drawing', corners: [a, b, c], land: [], dots: true });

  const closed = after(drawn, 'close', tap(d));
  expect(closed).toEqual({ step: 'closed', corners: [a, b, c], land: [a, b, c], dots: false });

  // The tint shows the old land until the new corner is closed in.
  const again = after(closed, 'edit', tap(d));
  expect(again).toMatchObject({ corners: [a, b, c, d], land: [a, b, c], dots: true });

  // A slip of the thumb is taken back; too few corners hold no land.
  expect(after(again, 'undo')).toMatchObject({ corners: [a, b, c], land: [a, b, c] });
  expect(after(again, 'undo', 'undo')).toMatchObject({ corners: [a, b], land: [] });

  const anew = after(again, 'clear', tap(d));
  expect(anew).toMatchObject({ step: 'drawing', corners: [d], land: [] });
});

test('a stored outline is there until it is edited', () => {
  const stored = storedDrawing([a, b, c]);
  expect(after(stored, tap(d))).toEqual(stored);
  expect(after(stored, 'edit', tap(d), 'close').land).toEqual([a, b, c, d]);
  expect(storedDrawing([]).land).toEqual([]);
});
