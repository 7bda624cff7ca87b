import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { sharedHttpClient } from '@/services/http/httpClient';
import { store } from '@/store/store';
import { hardware, newHardware } from '../../../tests/helpers/simulatedPhoneHardware';
import type { FormPicture } from './useFormPictures';
import { usePictureUploads } from './usePictureUploads';

const stored = { id: 1, url: 'https://ranch/1', fileName: 'stored.jpg' };
const picked = (name: string): FormPicture => ({
  id: name,
  url: `file:///${name}`,
  type: 'image/jpeg',
  name,
});
const noPictures: FormPicture[] = [];
const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;

/**
 * The simulated server: for each upload, a function that sends the response. The ids of the stored
 * pictures start at 10.
 */
let responses: ((error?: string) => void)[];

beforeEach(() => {
  hardware.replace(newHardware());
  responses = [];
  sharedHttpClient.defaults.adapter = (config) =>
    new Promise((resolve) => {
      const id = 10 + responses.length;
      const { name } = (config.data as FormData).getAll('file')[0] as File;
      responses.push((error) => {
        const data = error
          ? { statusCode: 400, success: false, errors: [error], result: null }
          : { statusCode: 200, success: true, errors: [], result: [{ id, fileName: name }] };
        resolve({ data, status: 200, statusText: '', headers: {}, config });
      });
    });
});

const open = (pictures: FormPicture[]) =>
  renderHook((formPictures: FormPicture[]) => usePictureUploads(formPictures, [stored]), {
    initialProps: pictures,
    wrapper,
  });

it('uploads only new pictures, and ignores pictures that are removed during their upload', async () => {
  const { result, rerender } = await open([stored]);
  expect(result.current.loading).toBe(false);

  await rerender([stored, picked('a.jpg'), picked('b.jpg')]);
  await waitFor(() => expect(responses).toHaveLength(2));
  expect(result.current.loading).toBe(true);

  await rerender([stored, picked('b.jpg')]);
  await act(async () => {
    for (const respond of responses) respond();
  });
  expect(await result.current.finish()).toEqual([1, 11]);
});

it('reports a picture as failed while offline, and uploads it when the connection returns', async () => {
  const setOnline = (data: boolean) => {
    hardware.current.connected = data;
    store.dispatch({ type: 'NETWORK_SUCCESS', payload: { data } } as never);
  };
  setOnline(false);
  const { result } = await open([stored, picked('a.jpg')]);
  await waitFor(() =>
    expect(result.current).toMatchObject({
      loading: false,
      failures: { 'a.jpg': 'No Internet Connection' },
    }),
  );

  await act(async () => setOnline(true));
  await waitFor(() => expect(responses).toHaveLength(1));
  await act(async () => responses[0]?.());
  await waitFor(() => expect(result.current).toMatchObject({ loading: false, failures: {} }));
});

it('uploads no picture again after the form of another animal was open above this one', async () => {
  const { result } = await open([stored, picked('a.jpg')]);
  await waitFor(() => expect(responses).toHaveLength(1));
  const upper = await renderHook(() => usePictureUploads(noPictures), { wrapper });
  await act(async () => responses[0]?.());
  expect(await upper.result.current.finish()).toEqual([]);
  await upper.unmount();
  expect(await result.current.finish()).toEqual([1, 10]);
  expect(responses).toHaveLength(1);
});

it('finish rejects if an upload fails, and returns the ids of all pictures after a retry', async () => {
  const { result } = await open([stored, picked('a.jpg')]);
  await waitFor(() => expect(responses).toHaveLength(1));
  const rejected = expect(result.current.finish()).rejects.toThrow('The file is too large');
  await act(async () => responses[0]?.('The file is too large'));
  await rejected;

  const finished = result.current.finish();
  await waitFor(() => expect(responses).toHaveLength(2));
  await act(async () => responses[1]?.());
  expect(await finished).toEqual([1, 11]);
});

it('keeps the order of the form after an upload was retried', async () => {
  const { result } = await open([picked('a.jpg'), picked('b.jpg'), picked('c.jpg')]);
  await waitFor(() => expect(responses).toHaveLength(3));
  await act(async () => {
    responses[0]?.('The picture store is full');
    responses[2]?.();
    responses[1]?.();
  });
  await waitFor(() => expect(result.current).toMatchObject({ loading: false }));

  const finished = result.current.finish();
  await waitFor(() => expect(responses).toHaveLength(4));
  await act(async () => responses[3]?.());
  expect(await finished).toEqual([13, 11, 12]);
});

it('shows the message of the server if it rejects a picture', async () => {
  const { result } = await open([picked('a.jpg')]);
  await waitFor(() => expect(responses).toHaveLength(1));
  await act(async () => responses[0]?.('The file is too large'));
  await waitFor(() =>
    expect(result.current.failures).toEqual({ 'a.jpg': 'The file is too large' }),
  );
});
