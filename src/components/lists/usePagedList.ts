import { useDeferredValue, useEffect, useRef, useState } from 'react';
import { toErrorMessage } from '../hooks/toErrorMessage';

interface LoadedPages<Item> {
  items: Item[];
  pages: number;
  complete: boolean;
  /** Number of lists that were loaded so far, including this one. */
  listNumber: number;
  error?: string;
}

/** A running request for one or several pages. */
interface PageRequest {
  lastPage: number;
  /** True if the request loads a new list, which replaces the old one. */
  isNewList: boolean;
}

const noPages = { items: [], pages: 0, complete: false, listNumber: 0 };

/**
 * Loads a long list page by page, until a page is empty.
 *
 * When `key` changes, a new list starts at page 1. When `version` changes, the loaded pages are
 * read again while their old rows stay visible.
 *
 * `const { items, loading, error, loadMore, retry } = usePagedList((page) => getHerdPage(filters,
 * page), filters, useLocalDataVersion())`
 */
export function usePagedList<Item extends { id: unknown }>(
  load: (page: number) => Promise<Item[]>,
  key: unknown,
  version?: unknown,
) {
  const [loaded, setLoaded] = useState<LoadedPages<Item>>();
  const [retries, setRetries] = useState(0);
  /** The newest request. Results of older requests are ignored. */
  const newestRequest = useRef<PageRequest>(undefined);

  async function loadPages(firstPage: number, lastPage: number, isNewList = false) {
    const request: PageRequest = { lastPage, isNewList };
    newestRequest.current = request;
    const isNewest = () => newestRequest.current === request;
    const pageNumbers = Array.from({ length: lastPage - firstPage + 1 }, (_, at) => firstPage + at);
    try {
      // Requests all pages at once, because a write between two requests could move rows from one
      // page to the other.
      const pages = await Promise.all(pageNumbers.map(load));
      if (!isNewest()) return;
      const items = pages.flat();
      // If a sync has moved rows from the earlier pages to this one, reads all pages again.
      const isListed = ({ id }: Item) => loaded?.items.some((item) => item.id === id);
      if (firstPage > 1 && items.some(isListed)) return void loadPages(1, lastPage);
      setLoaded((before = noPages) => ({
        items: firstPage === 1 ? items : [...before.items, ...items],
        pages: lastPage,
        complete: pages.at(-1)?.length === 0,
        listNumber: before.listNumber + Number(isNewList),
      }));
    } catch (failure) {
      if (!isNewest()) return;
      console.log('A page could not be loaded', failure);
      // Rows that were loaded for an earlier search or filter are removed, because they would look
      // like results of the new one.
      setLoaded((before = noPages) => ({
        ...(isNewList ? noPages : before),
        listNumber: before.listNumber + Number(isNewList),
        error: toErrorMessage(failure),
      }));
    }
    newestRequest.current = undefined;
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: only a new key starts a new list.
  useEffect(() => {
    void loadPages(1, 1, true);
    return () => {
      newestRequest.current = undefined;
    };
  }, [key]);

  const mounted = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only a new version or a retry reads the pages again.
  useEffect(() => {
    if (!mounted.current) mounted.current = true;
    else {
      const running = newestRequest.current;
      void loadPages(1, running?.lastPage ?? (loaded?.pages || 1), running?.isNewList);
    }
  }, [version, retries]);

  // Drawing a new list takes long, so typing has priority over it.
  const shown = useDeferredValue(loaded);
  return {
    items: shown?.items ?? [],
    loading: shown === undefined,
    error: shown?.error,
    /** Changes when the items belong to another `key` than before. */
    listNumber: shown?.listNumber ?? 0,
    /**
     * Loads the next page when the user reaches the end of the list. If the loaded pages are being
     * read again at that time, the next page is read with them, because the list reports its end
     * only once.
     */
    loadMore() {
      const running = newestRequest.current;
      if (!loaded || loaded.complete || running?.isNewList) return;
      const next = loaded.pages + 1;
      if (!running) void loadPages(next, next);
      else if (running.lastPage < next) void loadPages(1, next);
    },
    /**
     * Reads all loaded pages again. Callers may use this function after an await, because it always
     * uses the current `key`.
     */
    retry: () => setRetries((current) => current + 1),
  };
}
