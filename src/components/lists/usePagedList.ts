import { useDeferredValue, useEffect, useRef, useState } from 'react';
import { toErrorMessage } from '../hooks/toErrorMessage';

interface LoadedPages<Item> {
  items: Item[];
  pages: number;
  complete: boolean;
  /** The `key` with which `items` were loaded. */
  key?: unknown;
  error?: string;
}

/** A running request for one or several pages. */
interface PageRequest {
  lastPage: number;
  /** True if the request loads a new list, which replaces the old one. */
  isNewList: boolean;
}

const noPages = { items: [], pages: 0, complete: false };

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
    const pages: Item[][] = [];
    try {
      // Reads one page after the other, so that the queries of other screens don't have to wait until
      // a long list has been read.
      while (firstPage + pages.length <= request.lastPage && pages.at(-1)?.length !== 0) {
        pages.push(await load(firstPage + pages.length));
        if (!isNewest()) return;
      }
      setLoaded((before = noPages) => {
        const items = [...(firstPage === 1 ? [] : before.items), ...pages.flat()];
        return {
          // A sync can move rows to another page while the list is being read. Each row is listed
          // once. When the sync ends, `version` changes, and the pages are read again.
          items: [...new Map(items.map((item) => [item.id, item])).values()],
          pages: firstPage - 1 + pages.length,
          complete: pages.at(-1)?.length === 0,
          key,
        };
      });
    } catch (failure) {
      if (!isNewest()) return;
      console.log('A page could not be loaded', failure);
      // Rows that were loaded for an earlier search or filter are removed, because they would look
      // like results of the new one.
      setLoaded((before = noPages) => ({
        ...(isNewList ? noPages : before),
        key,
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
    /** The `key` that the items belong to. Changes only when a new list has been loaded. */
    loadedKey: shown?.key,
    /**
     * Loads the next page when the user reaches the end of the list. If the loaded pages are being
     * read again at that time, the next page is read with them, because the list reports its end
     * only once.
     */
    loadMore() {
      const running = newestRequest.current;
      if (!loaded || loaded.complete || running?.isNewList) return;
      const next = loaded.pages + 1;
      if (running) running.lastPage = next;
      else void loadPages(next, next);
    },
    /**
     * Reads all loaded pages again. Callers may use this function after an await, because it always
     * uses the current `key`.
     */
    retry: () => setRetries((current) => current + 1),
  };
}
