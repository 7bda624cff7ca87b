import { createPictureUploader, type UploadState } from './createPictureUploader';

type Response = { resolve: (stored: string[]) => void; reject: (error: Error) => void };

function start() {
  const sent: string[] = [];
  const responses: Record<string, Response> = {};
  let state: UploadState = { loading: false, failures: {} };
  const send = createPictureUploader<string>(
    (name) => {
      sent.push(name);
      return new Promise((resolve, reject) => {
        responses[name] = { resolve, reject };
      });
    },
    (name) => name,
    (next) => {
      state = next;
    },
  );
  const respond = async (name: string, stored: string[] | Error) => {
    if (stored instanceof Error) responses[name]?.reject(stored);
    else responses[name]?.resolve(stored);
    await new Promise(setImmediate);
  };
  return { send, sent, respond, state: () => state };
}

it('is loading until the last response, and uploads no picture twice', async () => {
  const { send, sent, respond, state } = start();
  send(['a', 'b', 'stored'], ['stored']);
  send(['a', 'b', 'c', 'stored'], ['stored']);
  expect(sent).toEqual(['a', 'b', 'c']);

  await respond('a', ['a']);
  await respond('c', ['c']);
  expect(state().loading).toBe(true);
  await respond('b', ['b']);
  expect(state()).toEqual({ loading: false, failures: {} });
});

it('reports why an upload has failed, and retries it', async () => {
  const { send, sent, respond, state } = start();
  send(['offline', 'refused'], []);
  await respond('offline', []);
  await respond('refused', new Error('File too large'));
  expect(state()).toEqual({
    loading: false,
    failures: { offline: 'No Internet Connection', refused: 'File too large' },
  });

  send(['offline'], []);
  expect(sent).toEqual(['offline', 'refused', 'offline']);
  expect(state()).toEqual({ loading: true, failures: {} });
});

it('reports a failed upload even if the error has no message', async () => {
  const { send, respond, state } = start();
  send(['refused'], []);
  await respond('refused', new Error(''));
  expect(state().failures.refused).toBeTruthy();
});

it('neither waits for the upload of a removed picture nor reports its failure', async () => {
  const { send, respond, state } = start();
  send(['removed', 'kept'], []);
  const finished = send(['kept'], []);
  await respond('kept', ['kept']);
  expect(await finished).toEqual({});
  expect(state().loading).toBe(false);
  await respond('removed', new Error('File too large'));
  expect(state().failures).toEqual({});
});
