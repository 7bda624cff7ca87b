import type { Picture } from '@/database/tables/jsonColumnContents';
import { createPictureUploader, type UploadState } from './createPictureUploader';

type Response = { resolve: (uploaded: Picture[]) => void; reject: (error: Error) => void };
const stored = { id: 1, url: '' };

function start() {
  const sent: string[] = [];
  const responses: Record<string, Response> = {};
  let state: UploadState = { loading: false, failures: {} };
  const upload = createPictureUploader(
    [stored],
    ({ id }) => {
      sent.push(String(id));
      return new Promise((resolve, reject) => {
        responses[id] = { resolve, reject };
      });
    },
    (next) => {
      state = next;
    },
  );
  const send = (...ids: (string | number)[]) => upload(ids.map((id) => ({ id, url: '' })));
  const respond = async (id: string, response: number | Error | 'offline') => {
    if (response instanceof Error) responses[id]?.reject(response);
    else responses[id]?.resolve(response === 'offline' ? [] : [{ id: response, url: '' }]);
    await new Promise(setImmediate);
  };
  return { send, sent, respond, state: () => state };
}

it('is loading until the last response, and uploads no picture twice', async () => {
  const { send, sent, respond, state } = start();
  send('a', 'b', stored.id);
  send('a', 'b', 'c', stored.id);
  expect(sent).toEqual(['a', 'b', 'c']);

  await respond('a', 2);
  await respond('c', 4);
  expect(state().loading).toBe(true);
  await respond('b', 3);
  expect(state()).toEqual({ loading: false, failures: {} });
});

it('reports why an upload has failed, and retries it', async () => {
  const { send, sent, respond, state } = start();
  send('offline', 'refused');
  await respond('offline', 'offline');
  await respond('refused', new Error('File too large'));
  expect(state()).toEqual({
    loading: false,
    failures: { offline: 'No Internet Connection', refused: 'File too large' },
  });

  send('offline');
  expect(sent).toEqual(['offline', 'refused', 'offline']);
  expect(state()).toEqual({ loading: true, failures: {} });
});

it('reports a failed upload even if the error has no message', async () => {
  const { send, respond, state } = start();
  send('refused');
  await respond('refused', new Error(''));
  expect(state().failures.refused).toBeTruthy();
});

it('neither waits for the upload of a removed picture nor reports its failure', async () => {
  const { send, respond, state } = start();
  send('removed', 'kept');
  const finished = send('kept');
  await respond('kept', 2);
  expect(await finished).toEqual({ failures: {}, serverIds: [2] });
  expect(state().loading).toBe(false);
  await respond('removed', new Error('File too large'));
  expect(state().failures).toEqual({});
});
