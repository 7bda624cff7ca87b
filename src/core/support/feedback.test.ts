import { type Backend, startBackend } from '../../../backend/server';
import { startSyncedPhone } from '../../../tests/helpers/phone';

let backend: Backend;
beforeAll(async () => {
  backend = await startBackend({ ranch: 'empty' });
});
afterAll(() => backend.close());

test('messages to support contain their pictures, even if the access token has expired', async () => {
  const { api, store, sendFeedback, requestAccountDeletion } = await startSyncedPhone(backend);
  const send = jest.spyOn(api, 'SUBMIT_CONTACT_US_FORM');
  const sentFields = () =>
    [...(send.mock.lastCall as [FormData])[0].entries()].map(([name, value]) =>
      typeof value === 'string' ? `${name}: ${value}` : `${name}: ${value.name}`,
    );
  const pictures = ['a.jpg', 'b.jpg'].map((name) => ({ url: name, name, type: 'image/jpeg' }));

  backend.expireTokens();
  await store.dispatch(sendFeedback({ notes: 'The bill is wrong', reason: 1, pictures }));
  expect(sentFields()).toEqual([
    'notes: The bill is wrong',
    'reason: 1',
    'images: a.jpg',
    'images: b.jpg',
  ]);
  const notes = 'x'.repeat(100);
  await store.dispatch(requestAccountDeletion({ notes, options: [10, 12], pictures }));
  expect(sentFields()).toEqual([
    'FeedbackOptions: 10',
    'FeedbackOptions: 12',
    `Notes: ${notes}`,
    'CompleteFeedback: true',
    'Reason: 6',
    'Images: a.jpg',
    'Images: b.jpg',
  ]);
  expect(backend.requests().flatMap(({ problems }) => problems)).toEqual([]);
});
