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
  /** True if the data has changed during the request, so that all pages have to be read again. */
  outdated: boolean;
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
export function usePagedList<Item>(
  load: (page: number) => Promise<Item[]>,
  key: unknown,
  version?: unknown,
) {
  const [loaded, setLoaded] = useState<LoadedPages<Item>>();
  const [retries, setRetries] = useState(0);
  /** The newest request. Results of older requests are ignored. */
  const newestRequest = useRef<PageRequest>(undefined);

  async function loadPages(firstPage: number, lastPage: number, isNewList = false) {
    const request: PageRequest = { lastPage, isNewList, outdated: false };
    newestRequest.current = request;
    const isNewest = () => newestRequest.current === request;
    const pages: Item[][] = [];
    try {
      for (
        let page = firstPage;
        page <= request.lastPage && pages.at(-1)?.length !== 0;
        page += 1
      ) {
        pages.push(await load(page));
        if (!isNewest()) return;
      }
      const items = pages.flat();
      setLoaded((before = noPages) => ({
        items: firstPage === 1 ? items : [...before.items, ...items],
        pages: firstPage - 1 + pages.length,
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
    if (request.outdated) void loadPages(1, request.lastPage);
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
    else if (newestRequest.current) newestRequest.current.outdated = true;
    else void loadPages(1, loaded?.pages || 1);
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
      if (!loaded || loaded.complete) return;
      const next = loaded.pages + 1;
      if (!newestRequest.current) void loadPages(next, next);
      else if (!newestRequest.current.isNewList) newestRequest.current.lastPage = next;
    },
    /**
     * Reads all loaded pages again. Callers may use this function after an await, because it always
     * uses the current `key`.
     */
    retry: () => setRetries((current) => current + 1),
  };
}
