import type { Position } from '@/platform/maps';
import { unwrapLongitude } from '@/utils/pastureOutlines';
import { insertCorner, isSelfIntersecting } from './outlineGeometry';

/** State of a pasture's outline while a user draws it on the map. */
export interface OutlineDrawing {
  /**
   * `waiting` before drawing starts, `drawing` while taps add corners, `closed` when the outline is
   * finished.
   */
  step: 'waiting' | 'drawing' | 'closed';
  /** Corners in the order in which lines connect them. The last corner connects to the first. */
  corners: readonly Position[];
  /** The value of `corners` before each tap, oldest first. Used for undo. */
  history: readonly (readonly Position[])[];
  /** Corners of the outline when it was last closed. The map fills this area with a colour. */
  closedCorners: readonly Position[];
  showsCorners: boolean;
  /** Translation key of the instructions on the map. */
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

/** Returns the drawing state for the outline of an existing pasture. */
export const drawingOfStoredOutline = (corners: readonly Position[]): OutlineDrawing => ({
  step: 'closed',
  corners,
  history: [],
  closedCorners: hasEnoughCorners(corners) ? corners : [],
  showsCorners: true,
});

export const hasEnoughCorners = (corners: readonly Position[]) => corners.length > 2;

/**
 * Returns whether lines of the outline cross. Ignores a stored outline until it is changed, so that
 * users can still edit the pasture's other fields.
 */
export const hasCrossingLines = ({ corners, closedCorners }: OutlineDrawing) =>
  corners !== closedCorners && isSelfIntersecting(corners);

/**
 * Returns an empty outline. Keeps the array if it is empty already, because the form recalculates
 * the area when the array changes.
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
      const at = unwrapLongitude(corners[0]?.[0] ?? 0, event.at);
      return {
        ...drawing,
        // While a new outline is drawn, corners are added at the end. A corner added to a closed
        // outline may come in between.
        corners: closedCorners.length > 0 ? insertCorner(corners, at) : [...corners, at],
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
      // A double tap zooms the map. Its first tap has added a corner, which is removed again.
      return step === 'drawing' && history.length > 0
        ? drawingReducer(drawing, { type: 'undo' })
        : drawing;
    case 'close':
      return hasEnoughCorners(corners) && !hasCrossingLines(drawing)
        ? { step: 'closed', corners, history, closedCorners: corners, showsCorners: false }
        : drawing;
    case 'clear':
      // Clearing the outline keeps `step`, so that users can draw the next outline at once.
      return { ...drawing, corners: [], history: [], closedCorners: emptyOutline(closedCorners) };
    case 'hideHint':
      return { ...drawing, hint: undefined };
  }
}
