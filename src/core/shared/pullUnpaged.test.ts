import { database } from '@/database/database';
import { watermarks } from '@/database/pullWatermarks';
import { pullUnpaged } from './pullUnpaged';

beforeEach(() => database.open());
afterEach(() => database.clear());

test('the next pull requests changes that were made while this pull was stored', async () => {
  const requestedAt = Date.parse('2026-07-01T10:00:00Z');
  jest.useFakeTimers({
    now: requestedAt,
    doNotFake: ['nextTick', 'setImmediate', 'queueMicrotask'],
  });
  const response = { statusCode: 200, success: true, message: '', errors: [], result: [] };
  await pullUnpaged(['forms'], Promise.resolve(response), async () => {
    jest.setSystemTime(requestedAt + 60_000);
  });
  jest.useRealTimers();
  expect((await watermarks.get('forms'))?.time).toBe(requestedAt);
});
