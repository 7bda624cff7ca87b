import { type RefObject, useEffect, useEffectEvent } from 'react';
import type { ViewInstance } from 'react-native';
import { setBrowserBackHandler } from './browserBack';

interface OpenOverlay {
  close: () => void;
  view: RefObject<ViewInstance | null>;
}

/** All open overlays, the topmost last. */
const openOverlays: OpenOverlay[] = [];

const elementOf = ({ view }: OpenOverlay) => view.current as HTMLElement | null;

/**
 * Makes everything except the topmost overlay inert, so that the keyboard and screen readers skip it.
 * An overlay that is closing is inert, too.
 */
function updateInert(closingElement?: Node | null) {
  const top = openOverlays.at(-1);
  setBrowserBackHandler(top?.close);
  const topElement = top && elementOf(top);
  for (const child of document.body.children as HTMLCollectionOf<HTMLElement>)
    child.inert = topElement
      ? !child.contains(topElement)
      : Boolean(closingElement && child.contains(closingElement));
}

/** While `open` is true, Escape and the browser's back button call `close` of the topmost overlay only. */
export function useCloseOnBack(open: boolean, close: () => void, view: OpenOverlay['view']) {
  const closeNow = useEffectEvent(close);
  useEffect(() => {
    if (!open) return;
    const overlay = { close: () => closeNow(), view };
    openOverlays.push(overlay);
    updateInert();
    const handleKeyUp = (event: KeyboardEvent) => {
      if (event.key !== 'Escape' || openOverlays.at(-1) !== overlay) return;
      event.stopImmediatePropagation();
      closeNow();
    };
    window.addEventListener('keyup', handleKeyUp, true);
    return () => {
      openOverlays.splice(openOverlays.indexOf(overlay), 1);
      updateInert(elementOf(overlay));
      window.removeEventListener('keyup', handleKeyUp, true);
    };
  }, [open, view]);
}
