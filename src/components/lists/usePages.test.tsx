import { act, renderHook } from '@testing-library/react-native';
import { useRead } from '../hooks/useRead';
import { usePages } from './usePages';

test('news that comes while a page is loaded reaches the rows above it, too', async () => {
  let state = 'old';
  const answers: (() => void)[] = [];
  const load = (page: number) => {
    const rows = page < 3 ? [`${state} ${page}`] : [];
    return new Promise<string[]>((resolve) => answers.push(() => resolve(rows)));
  };
  const answer = () => act(async () => answers.shift()?.());
  const { result, rerender } = await renderHook(
    ({ fresh }: { fresh: number }) => usePages(load, 'all', fresh),
    { initialProps: { fresh: 1 } },
  );
  await answer();
  await act(async () => result.current.loadMore());
  state = 'new';
  await rerender({ fresh: 2 });
  while (answers.length > 0) await answer();
  expect(result.current.items).toEqual(['new 1', 'new 2']);
});

test('the end that is reached while the rows are read again brings the next page all the same', async () => {
  const answers: (() => void)[] = [];
  const load = (page: number) =>
    new Promise<number[]>((resolve) => answers.push(() => resolve(page < 3 ? [page] : [])));
  const answer = () => act(async () => answers.shift()?.());
  const { result, rerender } = await renderHook(
    ({ fresh }: { fresh: number }) => usePages(load, 'all', fresh),
    { initialProps: { fresh: 1 } },
  );
  await answer();
  await rerender({ fresh: 2 });
  // A list says it once for what it shows.
  await act(async () => result.current.loadMore());
  while (answers.length > 0) await answer();
  expect(result.current.items).toEqual([1, 2]);
});

test('a pull that ends after somebody has searched keeps what was found', async () => {
  const load = async (wanted: string, page: number) => (page === 1 ? [wanted] : []);
  const { result, rerender } = await renderHook(
    ({ wanted }: { wanted: string }) => usePages((page) => load(wanted, page), wanted),
    { initialProps: { wanted: 'cow' } },
  );
  const { retry } = result.current;
  await rerender({ wanted: 'bull' });
  await act(async () => retry());
  expect(result.current.items).toEqual(['bull']);
});

test('what was found before is not shown as the answer to a search that fails', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  const load = async (wanted: string, page: number) => {
    if (wanted === 'bull') throw new Error('Disk error');
    return page === 1 ? [wanted] : [];
  };
  const { result, rerender } = await renderHook(
    ({ wanted }: { wanted: string }) => ({
      pages: usePages((page) => load(wanted, page), wanted),
      read: useRead(() => load(wanted, 1), wanted),
    }),
    { initialProps: { wanted: 'cow' } },
  );
  expect(result.current).toMatchObject({ pages: { items: ['cow'] }, read: { data: ['cow'] } });
  await rerender({ wanted: 'bull' });
  const { pages, read } = result.current;
  expect([pages.items, pages.error]).toEqual([[], 'Disk error']);
  expect([read.data, read.error]).toEqual([undefined, 'Disk error']);
});
