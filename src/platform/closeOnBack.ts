import { type RefObject, useEffect, useEffectEvent } from 'react';
import type { ViewInstance } from 'react-native';
import { setBrowserBackHandler } from './browserBack';

interface OpenOverlay {
  close: () => void;
  view: RefObject<ViewInstance | null>;
}

/** All open overlays, such as sheets and dialogs. The last one is on top. */
const openOverlays: OpenOverlay[] = [];

const elementOf = ({ view }: OpenOverlay) => view.current as HTMLElement | null;

/**
 * Makes everything except the topmost overlay unreachable for the keyboard and for screen readers.
 * An overlay that is just closing is unreachable, too.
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

/**
 * Closes an overlay, such as a sheet, when the user presses Escape or the browser's back button. If
 * several overlays are open, only the topmost one closes.
 */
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
