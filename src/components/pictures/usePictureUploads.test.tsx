import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { sharedHttpClient } from '@/services/http/client';
import { store } from '@/store/store';
import { hardware, newHardware } from '../../../tests/helpers/hardware';
import type { FormPicture } from './usePictures';
import { usePictureUploads } from './usePictureUploads';

const stored = { id: 1, url: 'https://ranch/1', fileName: 'stored.jpg' };
const picked = (name: string): FormPicture => ({
  id: name,
  url: `file:///${name}`,
  type: 'image/jpeg',
  name,
});
const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;

/** The back end numbers what it gets, and answers when it is told to. */
let answers: ((refusal?: string) => void)[];

beforeEach(() => {
  hardware.use(newHardware());
  answers = [];
  sharedHttpClient.defaults.adapter = (config) =>
    new Promise((resolve) => {
      const id = 10 + answers.length;
      const { name } = (config.data as FormData).getAll('file')[0] as File;
      answers.push((refusal) => {
        const data = refusal
          ? { statusCode: 400, success: false, errors: [refusal], result: null }
          : { statusCode: 200, success: true, errors: [], result: [{ id, fileName: name }] };
        resolve({ data, status: 200, statusText: '', headers: {}, config });
      });
    });
});

const open = (pictures: FormPicture[]) =>
  renderHook((held: FormPicture[]) => usePictureUploads(held, [stored]), {
    initialProps: pictures,
    wrapper,
  });

it('sends only what is new, and keeps what was taken away meanwhile out of the record', async () => {
  const { result, rerender } = await open([stored]);
  expect(result.current).toMatchObject({ ids: [1], loading: false });

  await rerender([stored, picked('a.jpg'), picked('b.jpg')]);
  await waitFor(() => expect(answers).toHaveLength(2));
  expect(result.current.loading).toBe(true);

  await rerender([stored, picked('b.jpg')]);
  await act(async () => {
    for (const answer of answers) answer();
  });
  await waitFor(() => expect(result.current).toMatchObject({ ids: [1, 11], loading: false }));
});

it('holds a picture back without a connection and sends it when asked again', async () => {
  hardware.current.connected = false;
  const { result } = await open([stored, picked('a.jpg')]);
  await waitFor(() =>
    expect(result.current).toMatchObject({
      ids: [1],
      loading: false,
      failures: { 'a.jpg': 'No Internet Connection' },
    }),
  );

  hardware.current.connected = true;
  await act(async () => result.current.retry());
  await waitFor(() => expect(answers).toHaveLength(1));
  await act(async () => answers[0]?.());
  await waitFor(() => expect(result.current).toMatchObject({ ids: [1, 10], failures: {} }));
});

it('lets a record be saved only with all of its pictures', async () => {
  const { result } = await open([stored, picked('a.jpg')]);
  await waitFor(() => expect(answers).toHaveLength(1));
  const refused = expect(result.current.finish()).rejects.toThrow('The file is too large');
  await act(async () => answers[0]?.('The file is too large'));
  await refused;

  const saved = result.current.finish();
  await waitFor(() => expect(answers).toHaveLength(2));
  await act(async () => answers[1]?.());
  expect(await saved).toEqual([1, 11]);
});

it('keeps the order of the form when an upload is tried again', async () => {
  const { result } = await open([picked('a.jpg'), picked('b.jpg'), picked('c.jpg')]);
  await waitFor(() => expect(answers).toHaveLength(3));
  await act(async () => {
    answers[0]?.('The picture store is full');
    answers[2]?.();
    answers[1]?.();
  });
  await waitFor(() => expect(result.current).toMatchObject({ ids: [11, 12], loading: false }));

  const saved = result.current.finish();
  await waitFor(() => expect(answers).toHaveLength(4));
  await act(async () => answers[3]?.());
  expect(await saved).toEqual([13, 11, 12]);
});

it('says in the words of the back end why a picture was refused', async () => {
  const { result } = await open([picked('a.jpg')]);
  await waitFor(() => expect(answers).toHaveLength(1));
  await act(async () => answers[0]?.('The file is too large'));
  await waitFor(() =>
    expect(result.current.failures).toEqual({ 'a.jpg': 'The file is too large' }),
  );
});
