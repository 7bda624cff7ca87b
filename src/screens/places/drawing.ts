import type { Position } from '@/platform/maps';

/** A pasture's outline while it is drawn, tap by tap. */
export interface Drawing {
  /** `waiting` until somebody begins, `drawing` while taps set corners, `closed` until it is edited. */
  step: 'waiting' | 'drawing' | 'closed';
  /** What has been tapped, in order; the last corner leads back to the first. */
  corners: readonly Position[];
  /** The corners as they were closed last: the land that is tinted. */
  land: readonly Position[];
  dots: boolean;
  /** Tells how to draw. */
  hint?: 'ADD_MAP_DRAWING_INFO' | 'EDIT_MAP_DRAWING_INFO';
}

export type DrawingEvent =
  | { type: 'begin' | 'edit' | 'undo' | 'close' | 'clear' | 'hideHint' }
  | { type: 'tap'; at: Position };

export const newDrawing: Drawing = { step: 'waiting', corners: [], land: [], dots: true };

/** Begins with an outline that is stored. */
export const storedDrawing = (corners: readonly Position[]): Drawing => ({
  step: 'closed',
  corners,
  land: holdsLand(corners) ? corners : [],
  dots: true,
});

export const holdsLand = (corners: readonly Position[]) => corners.length > 2;

/** Who watches the land sees a change only where there was some. */
const noLand = (land: Drawing['land']) => (land.length > 0 ? [] : land);

export function drawingReducer(drawing: Drawing, event: DrawingEvent): Drawing {
  const { step, corners, land } = drawing;
  switch (event.type) {
    case 'begin':
      return { ...drawing, step: 'drawing', hint: 'ADD_MAP_DRAWING_INFO' };
    case 'edit':
      return { ...drawing, step: 'drawing', dots: true, hint: 'EDIT_MAP_DRAWING_INFO' };
    case 'tap':
      return step === 'drawing' ? { ...drawing, corners: [...corners, event.at] } : drawing;
    case 'undo': {
      const left = corners.slice(0, -1);
      return { ...drawing, corners: left, land: holdsLand(left) ? land : noLand(land) };
    }
    case 'close':
      return holdsLand(corners) ? { step: 'closed', corners, land: corners, dots: false } : drawing;
    case 'clear':
      // Taps go on setting corners, so that the next outline can be drawn at once.
      return { ...drawing, corners: [], land: noLand(land) };
    case 'hideHint':
      return { ...drawing, hint: undefined };
  }
}
