import { act, renderHook } from '@testing-library/react-native';
import { photoAlbum } from '../../../tests/doubles/picturePicker';
import { useFormPictures } from './useFormPictures';

const MB5 = 5_000_000;
const photo = (name: string, size = 1) => ({
  path: `file:///album/${name}`,
  mime: 'image/jpeg',
  size,
});
const storedPictures = (count: number) =>
  Array.from({ length: count }, (_, index) => ({ id: `${index}`, url: '', fileName: `${index}` }));

async function form(count = 0) {
  const { result } = await renderHook(() => useFormPictures(storedPictures(count)));
  return {
    now: () => result.current,
    ids: () => result.current.pictures.map(({ id }) => id),
    add: (source: 'camera' | 'library' = 'library') => act(() => result.current.add(source)),
    remove: (id: string) => act(() => result.current.remove(id)),
  };
}

beforeEach(() => {
  jest.useFakeTimers();
  Object.assign(photoAlbum, { cameraPermission: 'granted', picked: [], asked: [], fails: false });
});
afterEach(() => jest.useRealTimers());

it('adds pictures up to the limit and up to 5 MB, and shows an error for a while', async () => {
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

it('shows an error for a file that is not a picture, and adds the others', async () => {
  const { now, ids, add } = await form();
  photoAlbum.picked = [{ ...photo('text.jpg'), damaged: true }, photo('cow.jpg')];
  await add();
  expect(ids()).toEqual(['cow.jpg']);
  expect(now().error).toMatch(/can't be opened as a picture/);

  await act(() => jest.advanceTimersByTime(3000));
  jest.spyOn(console, 'warn').mockImplementationOnce(() => {});
  photoAlbum.fails = true;
  await add('camera');
  expect(now().error).toMatch(/Check the free space/);
  expect(now().adding).toBe(false);
});

it('removing a picture clears the error about the limit, but not the one about the size', async () => {
  const full = await form(4);
  photoAlbum.picked = [photo('a.jpg')];
  await full.add();
  expect(full.now().error).toBeDefined();
  await full.remove('0');
  expect(full.now().error).toBeUndefined();

  const notFull = await form(1);
  photoAlbum.picked = [photo('huge.jpg', MB5 + 1)];
  await notFull.add();
  await notFull.remove('0');
  expect(notFull.now().error).toBeDefined();
});

it('offers the settings if the camera is blocked, but not right after the user has denied access', async () => {
  const { now, ids, add } = await form();
  photoAlbum.cameraPermission = 'blocked';
  await add('camera');
  expect(now().settingsSheetOpen).toBe(true);
  await act(() => now().openSettings());
  expect(now().settingsSheetOpen).toBe(false);
  expect(photoAlbum.asked).toEqual(['settings']);

  photoAlbum.picked = [photo('cow.jpg')];
  await add('library');
  expect(ids()).toEqual(['cow.jpg']);

  photoAlbum.cameraPermission = 'denied';
  await add('camera');
  photoAlbum.cameraPermission = 'blocked';
  await add('camera');
  expect(now().settingsSheetOpen).toBe(false);
  await add('camera');
  expect(now().settingsSheetOpen).toBe(true);
});

it('gives every picture a unique name', async () => {
  const { ids, add } = await form();
  photoAlbum.picked = [{ path: 'blob:http://ranch/1f-2e', mime: 'image/png' }];
  await add();
  photoAlbum.picked = [photo('cow.jpg'), photo('cow.jpg')];
  await add();
  expect(ids()).toEqual(['1f-2e.png', 'cow.jpg', '2-cow.jpg']);
});
