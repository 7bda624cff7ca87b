import {
  type Frame,
  getContentWidth,
  getFrame,
  getSpaceAround,
  getVisibleFrame,
  getVisibleLines,
} from './layout';
import { phoneSetup } from './phoneState';
import { isList } from './scrolling';
import { getTopSheetOrAllViews } from './simulatedSheets';
import { isTextField } from './simulatedTextFields';
import type { TextLayout } from './textLayout';
import { findTouch } from './touches';
import { getTextInView, isTextView, type NativeView } from './viewTree';
import { activeChildren, getScreenReaderLabel, isHidden, isMapMarker } from './visibleViews';

/** Differences of up to this number of points come from rounded positions. */
const TOLERANCE = 1.5;

/** Edges of the area in which a view can be seen. Lists scroll, so they have no end. */
interface Area {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

interface PlacedText {
  text: string;
  /** Visible area of the letters. */
  area: Area;
  /** The innermost list around the text. Texts in different lists can cover each other. */
  list?: NativeView;
}

const intersect = (one: Area, other: Area): Area => ({
  left: Math.max(one.left, other.left),
  top: Math.max(one.top, other.top),
  right: Math.min(one.right, other.right),
  bottom: Math.min(one.bottom, other.bottom),
});

const toArea = ({ x, y, width, height }: Frame): Area => ({
  left: x,
  top: y,
  right: x + width,
  bottom: y + height,
});

const isCutAtSides = (inner: Area, outer: Area) =>
  inner.left < outer.left - TOLERANCE || inner.right > outer.right + TOLERANCE;

const isCutAtTopOrBottom = (inner: Area, outer: Area) =>
  inner.top < outer.top - TOLERANCE || inner.bottom > outer.bottom + TOLERANCE;

/**
 * Height of three rows in points. At least three rows of a list must be visible. On a phone that is
 * held sideways, a third of the screen is enough.
 */
const MIN_LIST_HEIGHT = 186;

function getSizesOfList(list: NativeView) {
  const content = list.children.at(-1);
  return { outer: getFrame(list), inner: getFrame(content ?? list) };
}

const isTooLow = (list: NativeView) => {
  const { outer, inner } = getSizesOfList(list);
  const minHeight = Math.min(MIN_LIST_HEIGHT, phoneSetup.screen.height / 3);
  return inner.height > outer.height + TOLERANCE && outer.height < minHeight;
};

/** Returns the area in which the content of a list can be seen after scrolling. */
function getScrollableArea(list: NativeView, area: Area): Area {
  const { outer, inner } = getSizesOfList(list);
  const isHorizontal = inner.width > outer.width + TOLERANCE;
  const endless = { start: Number.NEGATIVE_INFINITY, end: Number.POSITIVE_INFINITY };
  return isHorizontal
    ? { ...area, left: endless.start, right: endless.end }
    : { ...area, top: endless.start, bottom: endless.end };
}

/**
 * Returns the part of a text's frame that its letters cover. `width` is that of the longest line, and
 * `height` that of all lines. The frame can be more than a point higher, because Yoga rounds its
 * height up.
 */
function getAreaOfLetters(view: NativeView, frame: Frame, { width, height }: TextLayout): Area {
  const { padding } = getSpaceAround(view);
  const free = Math.max(0, getContentWidth(view) - width);
  const share = { center: 0.5, right: 1 }[String(view.props.textAlign)] ?? 0;
  const left = frame.x + padding.left + free * share;
  const top = frame.y + padding.top;
  return { left, top, right: left + width, bottom: top + height };
}

/** Returns what is wrong with the texts and buttons of the current screen or sheet. */
export function findLayoutFaults(): string[] {
  const faults: string[] = [];
  const texts: PlacedText[] = [];
  const buttons: NativeView[] = [];
  const walk = (view: NativeView, x: number, y: number, area: Area, list?: NativeView) => {
    // The map places its markers.
    if (isHidden(view) || view.props.opacity === 0 || isMapMarker(view)) return;
    const own = getVisibleFrame(view);
    const frame = { ...own, x: x + own.x, y: y + own.y };
    const text = getTextInView(view);
    if (isTextView(view)) {
      if (text.trim() === '') return;
      const layout = getVisibleLines(view);
      const letters = getAreaOfLetters(view, frame, layout);
      // If the app sets the width of a text, the end of the text may be hidden, as in the calendar.
      if (isCutAtTopOrBottom(letters, area) || (isCutAtSides(letters, area) && !view.props.width))
        faults.push(`"${text}" is cut off`);
      if (layout.isTruncated) faults.push(`"${text}" is cut off at its end`);
      if (layout.hasBrokenWord) faults.push(`"${text}" breaks a word`);
      if (layout.height > frame.height + TOLERANCE)
        faults.push(`"${text}" is higher than its place`);
      texts.push({ text, area: intersect(letters, area), list });
      return;
    }
    if (view.props.onClick || isTextField(view)) buttons.push(view);
    if (isList(view) && isTooLow(view)) faults.push(`the list "${text.slice(0, 60)}…" is too low`);
    const visible =
      view.props.overflow === 'hidden' || isList(view) ? intersect(area, toArea(frame)) : area;
    const inner = isList(view) ? getScrollableArea(view, visible) : visible;
    for (const child of activeChildren(view))
      walk(child, frame.x, frame.y, inner, isList(view) ? view : list);
  };
  const { width, height, insets } = phoneSetup.screen;
  const screen = {
    left: insets.left,
    top: insets.top,
    right: width - insets.right,
    bottom: height - insets.bottom,
  };
  for (const view of getTopSheetOrAllViews()) walk(view, 0, 0, screen);

  for (const [index, one] of texts.entries())
    for (const other of texts.slice(index + 1)) {
      const common = intersect(one.area, other.area);
      const isOverlapping =
        common.right - common.left > TOLERANCE && common.bottom - common.top > TOLERANCE;
      if (isOverlapping && one.list === other.list)
        faults.push(`"${one.text}" and "${other.text}" cover each other`);
    }

  for (const view of buttons)
    if (!findTouch(view)) faults.push(`"${getScreenReaderLabel(view)}" is out of reach`);
  return faults;
}
