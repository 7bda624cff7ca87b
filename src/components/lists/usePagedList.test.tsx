import { act, renderHook } from '@testing-library/react-native';
import { useLocalData } from '../hooks/useLocalData';
import { usePagedList } from './usePagedList';

test('data that changes while a page is loading also updates the pages before it', async () => {
  let content = 'old';
  const pendingLoads: (() => void)[] = [];
  const load = (page: number) => {
    const rows = page < 3 ? [`${content} ${page}`] : [];
    return new Promise<string[]>((resolve) => pendingLoads.push(() => resolve(rows)));
  };
  const finishNextLoad = () => act(async () => pendingLoads.shift()?.());
  const { result, rerender } = await renderHook(
    ({ version }: { version: number }) => usePagedList(load, 'all', version),
    { initialProps: { version: 1 } },
  );
  await finishNextLoad();
  await act(async () => result.current.loadMore());
  content = 'new';
  await rerender({ version: 2 });
  while (pendingLoads.length > 0) await finishNextLoad();
  expect(result.current.items).toEqual(['new 1', 'new 2']);
});

test('reaching the end of the list during a refresh still loads the next page', async () => {
  const pendingLoads: (() => void)[] = [];
  const load = (page: number) =>
    new Promise<number[]>((resolve) => pendingLoads.push(() => resolve(page < 3 ? [page] : [])));
  const finishNextLoad = () => act(async () => pendingLoads.shift()?.());
  const { result, rerender } = await renderHook(
    ({ version }: { version: number }) => usePagedList(load, 'all', version),
    { initialProps: { version: 1 } },
  );
  await finishNextLoad();
  await rerender({ version: 2 });
  // When the user reaches the end of the list, `FlatList` reports this only once. It reports it
  // again only after the list has got more rows.
  await act(async () => result.current.loadMore());
  while (pendingLoads.length > 0) await finishNextLoad();
  expect(result.current.items).toEqual([1, 2]);
});

test('a pull that ends after a new search keeps the results of that search', async () => {
  const load = async (query: string, page: number) => (page === 1 ? [query] : []);
  const { result, rerender } = await renderHook(
    ({ query }: { query: string }) => usePagedList((page) => load(query, page), query),
    { initialProps: { query: 'cow' } },
  );
  const { retry } = result.current;
  await rerender({ query: 'bull' });
  await act(async () => retry());
  expect(result.current.items).toEqual(['bull']);
});

test('a failed search does not show the results of the previous search', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  const load = async (query: string, page: number) => {
    if (query === 'bull') throw new Error('Disk error');
    return page === 1 ? [query] : [];
  };
  const { result, rerender } = await renderHook(
    ({ query }: { query: string }) => ({
      pages: usePagedList((page) => load(query, page), query),
      read: useLocalData(() => load(query, 1), query),
    }),
    { initialProps: { query: 'cow' } },
  );
  expect(result.current).toMatchObject({ pages: { items: ['cow'] }, read: { data: ['cow'] } });
  await rerender({ query: 'bull' });
  const { pages, read } = result.current;
  expect([pages.items, pages.error]).toEqual([[], 'Disk error']);
  expect([read.data, read.error]).toEqual([undefined, 'Disk error']);
});
