import { act, renderHook } from '@testing-library/react-native';
import { photoAlbum } from '../../../tests/doubles/picturePicker';
import { usePictures } from './usePictures';

const MB5 = 5_000_000;
const photo = (name: string, size = 1) => ({
  path: `file:///album/${name}`,
  mime: 'image/jpeg',
  size,
});
const held = (count: number) =>
  Array.from({ length: count }, (_, index) => ({ id: `${index}`, url: '', fileName: `${index}` }));

async function form(count = 0) {
  const { result } = await renderHook(() => usePictures(held(count)));
  return {
    now: () => result.current,
    ids: () => result.current.pictures.map(({ id }) => id),
    add: (source: 'camera' | 'library' = 'library') => act(() => result.current.add(source)),
    remove: (id: string) => act(() => result.current.remove(id)),
  };
}

beforeEach(() => {
  jest.useFakeTimers();
  Object.assign(photoAlbum, { permission: 'granted', picked: [], asked: [], fails: false });
});
afterEach(() => jest.useRealTimers());

it('takes as many as there is room for, none above 5 MB, and says so for a while', async () => {
  const { now, ids, add } = await form(2);
  photoAlbum.picked = [photo('huge.jpg', MB5 + 1), photo('large.jpg', MB5)];
  await add();
  expect(photoAlbum.asked).toEqual(['library 2']);
  expect(ids()).toEqual(['0', '1', 'large.jpg']);
  expect(now().error).toBe('File size should be less than 5 MB');
  await act(() => jest.advanceTimersByTime(3000));
  expect(now().error).toBeUndefined();

  photoAlbum.picked = [photo('a.jpg'), photo('b.jpg')];
  await add();
  expect(ids()).toEqual(['0', '1', 'large.jpg', 'a.jpg']);
  expect(now().error).toBe('You can add up to 4 pictures');
});

it('says that a file is no picture, and takes the others', async () => {
  const { now, ids, add } = await form();
  photoAlbum.picked = [{ ...photo('text.jpg'), damaged: true }, photo('cow.jpg')];
  await add();
  expect(ids()).toEqual(['cow.jpg']);
  expect(now().error).toMatch(/can't be opened as a picture/);

  await act(() => jest.advanceTimersByTime(3000));
  jest.spyOn(console, 'warn').mockImplementationOnce(() => {});
  photoAlbum.fails = true;
  await add();
  expect(now().error).toMatch(/can't be opened as a picture/);
});

it('forgets the limit, but not a refused size, when a picture goes', async () => {
  const full = await form(4);
  photoAlbum.picked = [photo('a.jpg')];
  await full.add();
  expect(full.now().error).toBeDefined();
  await full.remove('0');
  expect(full.now().error).toBeUndefined();

  const roomy = await form(1);
  photoAlbum.picked = [photo('huge.jpg', MB5 + 1)];
  await roomy.add();
  await roomy.remove('0');
  expect(roomy.now().error).toBeDefined();
});

it('offers the settings where only they can help, but not right after a refusal', async () => {
  const { now, add } = await form();
  photoAlbum.permission = 'blocked';
  await add('camera');
  expect(now().asksForSettings).toBe(true);
  await act(() => now().openSettings());
  expect(now().asksForSettings).toBe(false);
  expect(photoAlbum.asked).toEqual(['settings']);

  photoAlbum.permission = 'denied';
  await add('library');
  photoAlbum.permission = 'blocked';
  await add('library');
  expect(now().asksForSettings).toBe(false);
  await add('library');
  expect(now().asksForSettings).toBe(true);
});

it('gives every picture a name of its own', async () => {
  const { ids, add } = await form();
  photoAlbum.picked = [{ path: 'blob:http://ranch/1f-2e', mime: 'image/png' }];
  await add();
  photoAlbum.picked = [photo('cow.jpg'), photo('cow.jpg')];
  await add();
  expect(ids()).toEqual(['1f-2e.png', 'cow.jpg', '2-cow.jpg']);
});
