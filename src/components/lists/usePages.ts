import { useEffect, useRef, useState } from 'react';
import { getErrorMessage } from '@/services/http/envelope';

interface Held<Item> {
  items: Item[];
  pages: number;
  whole: boolean;
  error?: string;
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
  /** The newest request, whether it is still under way, and whether news has come meanwhile. */
  const latest = useRef({ number: 0, running: false, outdated: false });

  async function ask(from: number, to: number, anew = false) {
    const mine = latest.current.number + 1;
    latest.current = { number: mine, running: true, outdated: false };
    const isNewest = () => mine === latest.current.number;
    const pages: Item[][] = [];
    try {
      for (let page = from; page <= to && pages.at(-1)?.length !== 0; page += 1) {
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
        error: getErrorMessage(failure),
      }));
    }
    latest.current.running = false;
    if (latest.current.outdated) void ask(1, to);
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: only what is wanted begins the list anew.
  useEffect(() => {
    void ask(1, 1, true);
    return () => {
      latest.current.number += 1;
    };
  }, [wanted]);

  const seen = useRef(fresh);
  // biome-ignore lint/correctness/useExhaustiveDependencies: as above, for news.
  useEffect(() => {
    if (seen.current === fresh) return;
    seen.current = fresh;
    if (latest.current.running) latest.current.outdated = true;
    else void ask(1, held?.pages || 1);
  }, [fresh]);

  return {
    items: held?.items ?? [],
    loading: held === undefined,
    error: held?.error,
    /** For the end of the list. */
    more() {
      if (held && !held.whole && !latest.current.running) void ask(held.pages + 1, held.pages + 1);
    },
    retry: () => void ask(1, held?.pages || 1),
  };
}
