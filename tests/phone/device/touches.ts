import { getKeyboardHeight } from '../native/keyboard';
import { getCursor, getFrameInWindow, getVisibleFrame } from './layout';
import { isIos, phoneSetup } from './phoneState';
import { scrollIntoSight } from './scrolling';
import { getTopSheetOrAllViews, isHiddenSheet } from './simulatedSheets';
import { descendants, isTextView, type NativeView, rootViews } from './viewTree';
import { activeChildren } from './visibleViews';

/** React Native sorts the children of a view by this number. */
export const getLayer = ({ props }: NativeView) =>
  props.position === 'static' ? 0 : Number(props.zIndex ?? 0);

/** Returns whether a view hides the parts of its children that are outside of it. */
export const clipsChildren = ({ name, props }: NativeView) =>
  props.overflow === 'hidden' ||
  props.overflow === 'scroll' ||
  // Android's own views always do this, but React Native's `ReactViewGroup` doesn't.
  (!isIos && name !== 'RCTView' && name !== 'RNGestureHandlerDetector');

/**
 * Returns the innermost view at a position, which is relative to `view`. React Native sends touches
 * to this view. With `onlyInside`, the position must be inside of all views around that view.
 */
function findViewAt(
  view: NativeView,
  x: number,
  y: number,
  onlyInside: boolean,
): NativeView | undefined {
  const { pointerEvents = 'auto', display, opacity, hitSlop } = view.props;
  if (pointerEvents === 'none' || display === 'none' || isHiddenSheet(view)) return undefined;
  if (isIos && opacity === 0) return undefined;
  const { width, height } = getVisibleFrame(view);
  const { top = 0, right = 0, bottom = 0, left = 0 } = (hitSlop ?? {}) as Record<string, number>;
  const isInside = x >= -left && x < width + right && y >= -top && y < height + bottom;
  if (!isInside && (onlyInside || clipsChildren(view))) return undefined;
  if (pointerEvents !== 'box-only' && !isTextView(view)) {
    // Of two views in the same layer, the later one covers the earlier one.
    const fromBack = [...activeChildren(view)].sort(
      (one, other) => getLayer(one) - getLayer(other),
    );
    for (const child of fromBack.reverse()) {
      const frame = getVisibleFrame(child);
      const found = findViewAt(child, x - frame.x, y - frame.y, onlyInside);
      if (found) return found;
    }
  }
  return isInside && pointerEvents !== 'box-none' ? view : undefined;
}

/** Height or width of Android's navigation bar if it has three buttons. They cover the app. */
const BUTTON_BAR = 48;

function isInNavigationBar(x: number, y: number): boolean {
  const { width, height, insets } = phoneSetup.screen;
  const coveredBy = (inset: number) => (!isIos && inset >= BUTTON_BAR ? inset : 0);
  return (
    x < coveredBy(insets.left) ||
    x >= width - coveredBy(insets.right) ||
    y >= height - coveredBy(insets.bottom)
  );
}

/** Returns the innermost view at a position of the screen. */
function findViewOnScreen(x: number, y: number, onlyInside = false): NativeView | undefined {
  const { width, height } = phoneSetup.screen;
  const isOnScreen = x >= 0 && x < width && y >= 0 && y < height - getKeyboardHeight();
  if (!isOnScreen || isInNavigationBar(x, y)) return undefined;
  for (const view of getTopSheetOrAllViews().reverse()) {
    const frame = getFrameInWindow(view);
    const found = findViewAt(view, x - frame.x, y - frame.y, onlyInside);
    if (found) return found;
  }
  return undefined;
}

/** A finger on a view. */
export interface Touch {
  target: NativeView;
  x: number;
  y: number;
}

/**
 * Returns a touch in the middle of a view. Returns undefined if the view is off the screen, or if
 * something covers it, such as the keyboard.
 */
export function findTouchWithoutScrolling(view: NativeView): Touch | undefined {
  const frame = getFrameInWindow(view);
  const [x, y] = [frame.x + frame.width / 2, frame.y + frame.height / 2];
  const target = findViewOnScreen(x, y);
  return target && contains(view, target) ? { target, x, y } : undefined;
}

/** Returns whether the user sees the line in which the cursor of a text field is. */
export function isCursorInSight(field: NativeView): boolean {
  const { x, y } = getFrameInWindow(field);
  const cursor = getCursor(field);
  return findViewOnScreen(x + cursor.x, y + cursor.y - 1)?.tag === field.tag;
}

/** Returns a touch in the middle of a view. Scrolls to the view if necessary. */
export function findTouch(view: NativeView): Touch | undefined {
  const touch = findTouchWithoutScrolling(view);
  if (touch) return touch;
  scrollIntoSight(view);
  return findTouchWithoutScrolling(view);
}

/** Returns the data of a touch event with one finger. */
export function createTouchEvent({ target, x, y }: Touch, timestamp = Date.now()) {
  const frame = getFrameInWindow(target);
  const finger = { identifier: 0, target: target.tag, timestamp, force: 1 };
  const position = { pageX: x, pageY: y, locationX: x - frame.x, locationY: y - frame.y };
  const touchPoint = { ...finger, ...position, screenX: x, screenY: y };
  const touches = [touchPoint];
  return { ...touchPoint, changedTouches: touches, touches, targetTouches: touches };
}

const contains = (view: NativeView, other: NativeView) =>
  [...descendants([view])].some(({ tag }) => tag === other.tag);

/**
 * Returns the map that receives a touch besides the view that the touch is for. Android passes
 * touches to the views around the finger, even if the touched view sticks out of its parent.
 */
export function findMapBehind({ target, x, y }: Touch): NativeView | undefined {
  const viewAround = isIos ? undefined : findViewOnScreen(x, y, true);
  if (!viewAround) return undefined;
  return [...descendants(rootViews())].find(
    (view) => view.name === 'MLRNMapView' && contains(view, viewAround) && !contains(view, target),
  );
}
