import { type RefObject, useEffect, useEffectEvent } from 'react';
import type { ViewInstance } from 'react-native';
import { setBrowserBackHandler } from './browserBack';

interface BackHandler {
  onBack: () => void;
  /** The view of an overlay. Undefined for a screen that handles the back button itself. */
  view?: RefObject<ViewInstance | null>;
}

/**
 * All open overlays, such as sheets and dialogs, and the screen below them if it handles the back
 * button itself. The last one is on top.
 */
const backHandlers: BackHandler[] = [];

const elementOf = ({ view }: BackHandler) => view?.current as HTMLElement | null | undefined;

/** The page's elements for closed overlays. They remain in the page during the closing animation. */
const closedOverlays = new WeakSet<Element>();

/**
 * Makes everything except the topmost overlay unreachable for the keyboard and for screen readers.
 * Without an open overlay, only closed ones are unreachable.
 */
function updateInert() {
  const top = backHandlers.at(-1);
  setBrowserBackHandler(top?.onBack);
  const topElement = top && elementOf(top);
  for (const child of document.body.children as HTMLCollectionOf<HTMLElement>)
    child.inert = topElement ? !child.contains(topElement) : closedOverlays.has(child);
}

/** Returns a function that removes the handler. */
export function addBackHandler(handler: BackHandler): () => void {
  backHandlers.push(handler);
  updateInert();
  return () => {
    backHandlers.splice(backHandlers.indexOf(handler), 1);
    const closed = elementOf(handler)?.closest('body > *');
    if (closed) closedOverlays.add(closed);
    updateInert();
  };
}

/**
 * Closes an overlay, such as a sheet, when the user presses Escape or the browser's back button. If
 * several overlays are open, only the topmost one closes.
 */
export function useCloseOnBack(open: boolean, close: () => void, view: BackHandler['view']) {
  const closeNow = useEffectEvent(close);
  useEffect(() => {
    if (!open) return;
    const overlay = { onBack: () => closeNow(), view };
    const removeHandler = addBackHandler(overlay);
    const handleKeyUp = (event: KeyboardEvent) => {
      if (event.key !== 'Escape' || backHandlers.at(-1) !== overlay) return;
      event.stopImmediatePropagation();
      closeNow();
    };
    window.addEventListener('keyup', handleKeyUp, true);
    return () => {
      removeHandler();
      window.removeEventListener('keyup', handleKeyUp, true);
    };
  }, [open, view]);
}
