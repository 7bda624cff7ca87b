import { useEffect, useRef, useState } from 'react';
import { failureText } from '../hooks/failureText';

interface Held<Item> {
  items: Item[];
  pages: number;
  whole: boolean;
  error?: string;
}

/** Pages that are being read. */
interface Reading {
  to: number;
  /** For something else than what is shown. */
  anew: boolean;
  /** News has come meanwhile. */
  outdated: boolean;
}

const nothing = { items: [], pages: 0, whole: false };

/**
 * A long list, page by page, of which the first empty page is the last.
 *
 * It begins anew whenever `wanted` changes, and then drops the answers to what was wanted before;
 * when `fresh` changes, the rows that are shown are read again in their place.
 *
 * `const { items, loading, error, more, retry } = usePages((page) => getHerdPage(filters, page), filters, useFresh())`
 */
export function usePages<Item>(
  load: (page: number) => Promise<Item[]>,
  wanted: unknown,
  fresh?: unknown,
) {
  const [held, setHeld] = useState<Held<Item>>();
  const [tries, setTries] = useState(0);
  /** The newest alone counts. */
  const reading = useRef<Reading>(undefined);

  async function ask(from: number, to: number, anew = false) {
    const mine: Reading = { to, anew, outdated: false };
    reading.current = mine;
    const isNewest = () => reading.current === mine;
    const pages: Item[][] = [];
    try {
      for (let page = from; page <= mine.to && pages.at(-1)?.length !== 0; page += 1) {
        pages.push(await load(page));
        if (!isNewest()) return;
      }
      const items = pages.flat();
      setHeld((before = nothing) => ({
        items: from === 1 ? items : [...before.items, ...items],
        pages: from - 1 + pages.length,
        whole: pages.at(-1)?.length === 0,
      }));
    } catch (failure) {
      if (!isNewest()) return;
      console.log('A page could not be loaded', failure);
      // What was found before is no answer to what is wanted now.
      setHeld((before = nothing) => ({
        ...(anew ? nothing : before),
        error: failureText(failure),
      }));
    }
    reading.current = undefined;
    if (mine.outdated) void ask(1, mine.to);
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: only what is wanted begins the list anew.
  useEffect(() => {
    void ask(1, 1, true);
    return () => {
      reading.current = undefined;
    };
  }, [wanted]);

  const begun = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: as above, for news.
  useEffect(() => {
    if (!begun.current) begun.current = true;
    else if (reading.current) reading.current.outdated = true;
    else void ask(1, held?.pages || 1);
  }, [fresh, tries]);

  return {
    items: held?.items ?? [],
    loading: held === undefined,
    error: held?.error,
    /** For the end of the list, which says only once that it is reached. */
    loadMore() {
      if (!held || held.whole) return;
      const next = held.pages + 1;
      if (!reading.current) void ask(next, next);
      else if (!reading.current.anew) reading.current.to = next;
    },
    /** Also for who has waited, and may want something else by now. */
    retry: () => setTries((now) => now + 1),
  };
}
