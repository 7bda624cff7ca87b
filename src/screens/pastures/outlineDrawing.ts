import type { Position } from '@/platform/maps';
import { moveLongitudeNear } from '@/utils/pastureGeometry';
import { insertCornerAvoidingCrossings, isSelfIntersecting } from './outlineCornersAndCrossings';

/** State of a pasture's outline while a user draws it on the map. */
export interface OutlineDrawing {
  /**
   * `waiting` before the user starts drawing, `drawing` while each tap adds a corner, `closed` when
   * the outline is finished, because the user has pressed "OK" or the outline was stored before.
   */
  step: 'waiting' | 'drawing' | 'closed';
  /**
   * Corners of the pasture's outline. Each corner is connected to the next one, and the last to the
   * first.
   */
  corners: readonly Position[];
  /** The corners before each tap on the map, oldest first. The undo button restores them. */
  history: readonly (readonly Position[])[];
  /**
   * Corners of the outline when the user last finished it. The map fills this area with a colour.
   */
  closedCorners: readonly Position[];
  showsCorners: boolean;
  /** Translation key of the drawing instructions that the map shows. */
  hint?: 'ADD_MAP_DRAWING_INFO' | 'EDIT_MAP_DRAWING_INFO';
}

export type DrawingEvent =
  | { type: 'begin' | 'edit' | 'undo' | 'close' | 'clear' | 'hideHint' | 'doubleTap' }
  | { type: 'tap'; at: Position };

export const emptyDrawing: OutlineDrawing = {
  step: 'waiting',
  corners: [],
  history: [],
  closedCorners: [],
  showsCorners: true,
};

/** Returns the initial drawing state for a pasture that already has an outline. */
export const createDrawingFromOutline = (corners: readonly Position[]): OutlineDrawing => ({
  step: 'closed',
  corners,
  history: [],
  closedCorners: hasEnoughCorners(corners) ? corners : [],
  showsCorners: true,
});

export const hasEnoughCorners = (corners: readonly Position[]) => corners.length > 2;

/**
 * Returns whether lines of a pasture's outline cross. Returns false for a stored outline until the
 * user changes it, so that the pasture's other fields can still be edited.
 */
export const hasCrossingLines = ({ corners, closedCorners }: OutlineDrawing) =>
  corners !== closedCorners && isSelfIntersecting(corners);

/**
 * Returns an outline without corners. If the given outline is already empty, returns the same
 * array, because a new array would make the form recalculate the pasture's area.
 */
const emptyOutline = (closedCorners: OutlineDrawing['closedCorners']) =>
  closedCorners.length > 0 ? [] : closedCorners;

export function drawingReducer(drawing: OutlineDrawing, event: DrawingEvent): OutlineDrawing {
  const { step, corners, history, closedCorners } = drawing;
  switch (event.type) {
    case 'begin':
      return { ...drawing, step: 'drawing', hint: 'ADD_MAP_DRAWING_INFO' };
    case 'edit':
      return { ...drawing, step: 'drawing', showsCorners: true, hint: 'EDIT_MAP_DRAWING_INFO' };
    case 'tap': {
      if (step !== 'drawing') return drawing;
      const at = moveLongitudeNear(corners[0]?.[0] ?? 0, event.at);
      return {
        ...drawing,
        // In a new outline, each new corner is connected to the previous one. In an outline that
        // the user has finished before, a new corner may be inserted between two others.
        corners:
          closedCorners.length > 0 ? insertCornerAvoidingCrossings(corners, at) : [...corners, at],
        history: [...history, corners],
      };
    }
    case 'undo': {
      const remaining = history.at(-1) ?? corners.slice(0, -1);
      return {
        ...drawing,
        corners: remaining,
        history: history.slice(0, -1),
        closedCorners: hasEnoughCorners(remaining) ? closedCorners : emptyOutline(closedCorners),
      };
    }
    case 'doubleTap':
      // A double tap zooms the map. Its first tap has already added a corner to the outline, so
      // this corner is removed again.
      return step === 'drawing' && history.length > 0
        ? drawingReducer(drawing, { type: 'undo' })
        : drawing;
    case 'close':
      return hasEnoughCorners(corners) && !hasCrossingLines(drawing)
        ? { step: 'closed', corners, history, closedCorners: corners, showsCorners: false }
        : drawing;
    case 'clear':
      // While the user draws, `step` stays as it is, so that a new outline can be drawn directly after
      // deleting the old one.
      return {
        ...drawing,
        step: step === 'closed' ? 'waiting' : step,
        corners: [],
        history: [],
        closedCorners: emptyOutline(closedCorners),
      };
    case 'hideHint':
      return { ...drawing, hint: undefined };
  }
}
