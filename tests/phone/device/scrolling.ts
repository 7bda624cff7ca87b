import { getKeyboardHeight } from '../native/keyboard';
import { sendWorkletEvent } from '../native/workletEvents';
import { getFrame, getFrameInWindow, getParent, scrollOffsets } from './layout';
import { phoneSetup } from './phoneState';
import { type NativeView, sendEvent } from './viewTree';

export const isList = ({ name }: NativeView) => /^(RCT|AndroidHorizontal)ScrollView$/.test(name);

/** Scrolls a list to this position, or to its end if it is shorter. */
function scrollTo(list: NativeView, position: { x: number; y: number }) {
  const { width, height } = getFrame(list);
  const content = list.children.at(-1);
  const contentSize = content ? getFrame(content) : { width: 0, height: 0 };
  const limit = (offset: number, end: number) => Math.max(0, Math.min(offset, end));
  const contentOffset = {
    x: limit(position.x, contentSize.width - width),
    y: limit(position.y, contentSize.height + Number(list.props.contentInsetBottom ?? 0) - height),
  };
  const { x, y } = scrollOffsets.get(list.tag) ?? { x: 0, y: 0 };
  if (contentOffset.x === x && contentOffset.y === y) return;
  scrollOffsets.set(list.tag, contentOffset);
  const noInset = { top: 0, left: 0, bottom: 0, right: 0 };
  const event = {
    contentOffset,
    contentSize: { width: contentSize.width, height: contentSize.height },
    layoutMeasurement: { width, height },
    contentInset: noInset,
    zoomScale: 1,
    // As on phones, so that the list does not take over a touch on a button.
    responderIgnoreScroll: true,
  };
  sendEvent(list, 'topScroll', event);
  sendWorkletEvent(list.tag, 'onScroll', event);
}

/** Runs a command of the app, such as `scrollTo`, on a list. */
export function runListCommand(list: NativeView, command: string, [x, y]: unknown[]) {
  if (!isList(list)) return;
  const end = Number.MAX_SAFE_INTEGER;
  if (command === 'scrollTo') setTimeout(() => scrollTo(list, { x: Number(x), y: Number(y) }));
  if (command === 'scrollToEnd') setTimeout(() => scrollTo(list, { x: end, y: end }));
}

/**
 * Scrolls the lists around the text field in use so that its lower edge is visible, as Android does
 * when the height of a list changes.
 */
export function keepFieldInLists(field: NativeView) {
  for (let list = getParent(field); list; list = getParent(list)) {
    if (!isList(list)) continue;
    const [inner, outer] = [getFrameInWindow(field), getFrameInWindow(list)];
    const hidden = inner.y + inner.height - outer.y - outer.height;
    const { x, y } = scrollOffsets.get(list.tag) ?? { x: 0, y: 0 };
    if (hidden > 0) scrollTo(list, { x, y: y + hidden });
  }
}

/**
 * Scrolls the lists around a view so that the view is in the middle of their part above the keyboard,
 * if they are long enough.
 */
export function scrollIntoSight(view: NativeView) {
  for (let list = getParent(view); list; list = getParent(list)) {
    if (!isList(list)) continue;
    const area = getFrameInWindow(list);
    const bottom = Math.min(area.y + area.height, phoneSetup.screen.height - getKeyboardHeight());
    const { x, y, width, height } = getFrameInWindow(view);
    const offset = scrollOffsets.get(list.tag) ?? { x: 0, y: 0 };
    sendEvent(list, 'topScrollBeginDrag');
    scrollTo(list, {
      x: offset.x + x + width / 2 - area.x - area.width / 2,
      y: offset.y + y + height / 2 - (area.y + bottom) / 2,
    });
    sendEvent(list, 'topScrollEndDrag');
  }
}
