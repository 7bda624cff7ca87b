import { type RefObject, useEffect, useEffectEvent } from 'react';
import type { ViewInstance } from 'react-native';
import { setBrowserBackHandler } from './browserBack';

interface Open {
  close: () => void;
  view: RefObject<ViewInstance | null>;
}

/** What lies over the page, the topmost last. */
const opened: Open[] = [];

const elementOf = ({ view }: Open) => view.current as HTMLElement | null;

/** Neither keys nor screen readers find what is covered, nor what is on its way out. */
function changed(leaving?: Node | null) {
  const top = opened.at(-1);
  setBrowserBackHandler(top?.close);
  const view = top && elementOf(top);
  for (const part of document.body.children as HTMLCollectionOf<HTMLElement>)
    part.inert = view ? !part.contains(view) : Boolean(leaving && part.contains(leaving));
}

/** While `open`, Escape and the browser's "back" are for this alone: neither for what lies behind it nor for what opened it. */
export function useCloseOnBack(open: boolean, close: () => void, view: Open['view']) {
  const closeNow = useEffectEvent(close);
  useEffect(() => {
    if (!open) return;
    const self = { close: () => closeNow(), view };
    opened.push(self);
    changed();
    const listen = (event: KeyboardEvent) => {
      if (event.key !== 'Escape' || opened.at(-1) !== self) return;
      event.stopImmediatePropagation();
      closeNow();
    };
    window.addEventListener('keyup', listen, true);
    return () => {
      opened.splice(opened.indexOf(self), 1);
      changed(elementOf(self));
      window.removeEventListener('keyup', listen, true);
    };
  }, [open, view]);
}
