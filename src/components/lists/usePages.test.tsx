import { act, renderHook } from '@testing-library/react-native';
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
  await act(async () => result.current.more());
  state = 'new';
  await rerender({ fresh: 2 });
  while (answers.length > 0) await answer();
  expect(result.current.items).toEqual(['new 1', 'new 2']);
});
