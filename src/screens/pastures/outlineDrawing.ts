import type { Position } from '@/platform/maps';
import { unwrapLongitude } from '@/utils/pastureOutlines';
import { insertCorner, isSelfIntersecting } from './outlineGeometry';

/** A pasture's outline while it is drawn, tap by tap. */
export interface OutlineDrawing {
  /** `waiting` until somebody begins, `drawing` while taps set corners, `closed` until it is edited. */
  step: 'waiting' | 'drawing' | 'closed';
  /** In order; the last corner leads back to the first. */
  corners: readonly Position[];
  /** The corners as they were before each tap, the first one first. */
  before: readonly (readonly Position[])[];
  /** The corners as they were closed last: the land that is tinted. */
  land: readonly Position[];
  dots: boolean;
  /** Tells how to draw. */
  hint?: 'ADD_MAP_DRAWING_INFO' | 'EDIT_MAP_DRAWING_INFO';
}

export type DrawingEvent =
  | { type: 'begin' | 'edit' | 'undo' | 'close' | 'clear' | 'hideHint' | 'doubleTap' }
  | { type: 'tap'; at: Position };

export const emptyDrawing: OutlineDrawing = {
  step: 'waiting',
  corners: [],
  before: [],
  land: [],
  dots: true,
};

/** Begins with an outline that is stored. */
export const drawingOfStoredOutline = (corners: readonly Position[]): OutlineDrawing => ({
  step: 'closed',
  corners,
  before: [],
  land: hasEnoughCorners(corners) ? corners : [],
  dots: true,
});

export const hasEnoughCorners = (corners: readonly Position[]) => corners.length > 2;

/** No outline to go on with. One that was stored so, and that nobody has touched, can stay. */
export const hasCrossingLines = ({ corners, land }: OutlineDrawing) =>
  corners !== land && isSelfIntersecting(corners);

/** Who watches the land sees a change only where there was some. */
const noLand = (land: OutlineDrawing['land']) => (land.length > 0 ? [] : land);

export function drawingReducer(drawing: OutlineDrawing, event: DrawingEvent): OutlineDrawing {
  const { step, corners, before, land } = drawing;
  switch (event.type) {
    case 'begin':
      return { ...drawing, step: 'drawing', hint: 'ADD_MAP_DRAWING_INFO' };
    case 'edit':
      return { ...drawing, step: 'drawing', dots: true, hint: 'EDIT_MAP_DRAWING_INFO' };
    case 'tap': {
      if (step !== 'drawing') return drawing;
      const at = unwrapLongitude(corners[0]?.[0] ?? 0, event.at);
      return {
        ...drawing,
        // Around new land each corner follows the last one.
        corners: land.length > 0 ? insertCorner(corners, at) : [...corners, at],
        before: [...before, corners],
      };
    }
    case 'undo': {
      const left = before.at(-1) ?? corners.slice(0, -1);
      return {
        ...drawing,
        corners: left,
        before: before.slice(0, -1),
        land: hasEnoughCorners(left) ? land : noLand(land),
      };
    }
    case 'doubleTap':
      // It meant a closer look, and its first tap has set a corner.
      return step === 'drawing' && before.length > 0
        ? drawingReducer(drawing, { type: 'undo' })
        : drawing;
    case 'close':
      return hasEnoughCorners(corners) && !hasCrossingLines(drawing)
        ? { step: 'closed', corners, before, land: corners, dots: false }
        : drawing;
    case 'clear':
      // Taps go on setting corners, so that the next outline can be drawn at once.
      return { ...drawing, corners: [], before: [], land: noLand(land) };
    case 'hideHint':
      return { ...drawing, hint: undefined };
  }
}
