import { act, renderHook, waitFor } from '@testing-library/react-native';
import { getHerdPage } from '@/core/animals/herdQueries';
import { AnimalManager } from '@/core/animals/tableManager';
import { database } from '@/database/database';
import { useLocalData } from '../hooks/useLocalData';
import { usePagedList } from './usePagedList';

test('data that changes while a page is loading also updates the pages before it', async () => {
  let content = 'old';
  const pendingLoads: (() => void)[] = [];
  const load = (page: number) => {
    const rows = page < 3 ? [{ id: `${content} ${page}` }] : [];
    return new Promise<typeof rows>((resolve) => pendingLoads.push(() => resolve(rows)));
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
  expect(result.current.items).toEqual([{ id: 'new 1' }, { id: 'new 2' }]);
});

test('animals that a sync changes while the user scrolls are listed once', async () => {
  await database.open();
  await database.clear();
  const pull = (tags: number[], updated_at: number) =>
    database.write((writer) =>
      AnimalManager.storePulled(
        writer,
        tags.map((tag) => ({ sv_id: tag, visualId: String(tag), updated_at: updated_at - tag })),
      ),
    );
  const tags = Array.from({ length: 70 }, (_, index) => index + 1);
  await pull(tags, 1000);
  const { result, rerender } = await renderHook(
    ({ endedSyncs }: { endedSyncs: number }) =>
      usePagedList((page) => getHerdPage({}, page), 'all', endedSyncs),
    { initialProps: { endedSyncs: 0 } },
  );
  const expectTags = (expected: number[]) =>
    waitFor(() =>
      expect(result.current.items.map(({ visualId }) => Number(visualId))).toEqual(expected),
    );
  await expectTags(tags.slice(0, 30));
  await pull([41, 42, 43], 2000);
  await act(async () => result.current.loadMore());
  const unchanged = tags.filter((tag) => tag < 41 || tag > 43);
  await expectTags(unchanged.slice(0, 57));
  await rerender({ endedSyncs: 1 });
  await expectTags([41, 42, 43, ...unchanged.slice(0, 57)]);
});

test('reaching the end of the list during a refresh still loads the next page', async () => {
  const pendingLoads: (() => void)[] = [];
  const load = (page: number) =>
    new Promise<{ id: number }[]>((resolve) =>
      pendingLoads.push(() => resolve(page < 3 ? [{ id: page }] : [])),
    );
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
  // Other screens would have to wait if a long list requested all its pages at once.
  expect(pendingLoads).toHaveLength(1);
  while (pendingLoads.length > 0) await finishNextLoad();
  expect(result.current.items).toEqual([{ id: 1 }, { id: 2 }]);
});

test('a pull that ends after a new search keeps the results of that search', async () => {
  const load = async (query: string, page: number) => (page === 1 ? [{ id: query }] : []);
  const { result, rerender } = await renderHook(
    ({ query }: { query: string }) => usePagedList((page) => load(query, page), query),
    { initialProps: { query: 'cow' } },
  );
  const { retry } = result.current;
  await rerender({ query: 'bull' });
  await act(async () => retry());
  expect(result.current.items).toEqual([{ id: 'bull' }]);
});

test('a failed search does not show the results of the previous search', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  const load = async (query: string, page: number) => {
    if (query === 'bull') throw new Error('Disk error');
    return page === 1 ? [{ id: query }] : [];
  };
  const { result, rerender } = await renderHook(
    ({ query }: { query: string }) => ({
      pages: usePagedList((page) => load(query, page), query),
      read: useLocalData(() => load(query, 1), query),
    }),
    { initialProps: { query: 'cow' } },
  );
  const found = [{ id: 'cow' }];
  expect(result.current).toMatchObject({ pages: { items: found }, read: { data: found } });
  await rerender({ query: 'bull' });
  const { pages, read } = result.current;
  expect([pages.items, pages.error]).toEqual([[], 'Disk error']);
  expect([read.data, read.error]).toEqual([undefined, 'Disk error']);
});
