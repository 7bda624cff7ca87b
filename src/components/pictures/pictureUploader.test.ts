import { pictureUploader, type UploadState } from './pictureUploader';

type Answer = { resolve: (made: string[]) => void; reject: (error: Error) => void };

function start() {
  const sent: string[] = [];
  const answers: Record<string, Answer> = {};
  let state: UploadState = { loading: false, failures: {} };
  const send = pictureUploader<string>(
    (name) => {
      sent.push(name);
      return new Promise((resolve, reject) => {
        answers[name] = { resolve, reject };
      });
    },
    (name) => name,
    (next) => {
      state = next;
    },
  );
  const answer = async (name: string, made: string[] | Error) => {
    if (made instanceof Error) answers[name]?.reject(made);
    else answers[name]?.resolve(made);
    await new Promise(setImmediate);
  };
  return { send, sent, answer, state: () => state };
}

it('is under way until the last answer, and sends nothing twice', async () => {
  const { send, sent, answer, state } = start();
  send(['a', 'b', 'stored'], ['stored']);
  send(['a', 'b', 'c', 'stored'], ['stored']);
  expect(sent).toEqual(['a', 'b', 'c']);

  await answer('a', ['a']);
  await answer('c', ['c']);
  expect(state().loading).toBe(true);
  await answer('b', ['b']);
  expect(state()).toEqual({ loading: false, failures: {} });
});

it('says why a picture has not arrived, and sends it again when asked', async () => {
  const { send, sent, answer, state } = start();
  send(['offline', 'refused'], []);
  await answer('offline', []);
  await answer('refused', new Error('File too large'));
  expect(state()).toEqual({
    loading: false,
    failures: { offline: 'No Internet Connection', refused: 'File too large' },
  });

  send(['offline'], []);
  expect(sent).toEqual(['offline', 'refused', 'offline']);
  expect(state()).toEqual({ loading: true, failures: {} });
});
