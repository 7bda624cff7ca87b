import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout } from 'node:timers/promises';
import { DrizzleQueryError } from 'drizzle-orm';

const mockConfig: { SENTRY_DSN?: string } = {};
jest.mock('./config', () => ({ config: mockConfig, isProduction: true }));
jest.mock('./device', () => ({ device: { os: 'android', appVersion: '1.0.0' } }));

const bodies: string[] = [];
const service = createServer(async (request, response) => {
  let body = '';
  for await (const part of request) body += part;
  bodies.push(body);
  response.end('{}');
});
function parseFailure(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch (failure) {
    return failure;
  }
}
const reports = () => bodies.map((body) => JSON.parse(body.split('\n')[2] ?? ''));

beforeAll((done) => void service.listen(0, '127.0.0.1', done));
afterAll(() => service.close());

test('a report names the cause and where it happened, without secrets and record values', async () => {
  // The timer that loads the library would outlive the test.
  jest.useFakeTimers({ advanceTimers: true });
  const window = new EventTarget();
  Object.assign(globalThis, { window, addEventListener() {} });
  mockConfig.SENTRY_DSN = `http://key@127.0.0.1:${(service.address() as AddressInfo).port}/7`;
  const { crashReports } = require('./crashReports') as typeof import('./crashReports');
  const { ExpectedError: ExpectedFailure } =
    require('./expectedError') as typeof import('./expectedError');
  const { SqlError: SqlFailure } = require('./sqlError') as typeof import('./sqlError');
  const sql = 'UPDATE animal SET notes = ?';
  const cause = new SqlFailure(sql, new Error('disk I/O error'));
  const failure = new DrizzleQueryError(sql, ['Kicks'], cause);
  const reject = (reason: unknown) =>
    window.dispatchEvent(Object.assign(new Event('unhandledrejection'), { reason }));

  crashReports.start();
  crashReports.record(new Error('No https://ranch.example/?token=qk3-Zx_81&Email=a'));
  crashReports.record(new ExpectedFailure('Kicks is there already'));
  crashReports.record(failure);
  reject(failure);
  reject(parseFailure('{"notes":Kicks}'));
  while (bodies.length < 3) await setTimeout(5);
  await setTimeout(50);

  const first = reports().map(({ exception }) => exception.values[0]);
  expect(first.map(({ value }) => value)).toEqual([
    'No …',
    'disk I/O error',
    "Unexpected token 'K'",
  ]);
  expect(first[0].stacktrace.frames.at(-1).filename).toContain('crashReports.test.ts');
  expect(reports()[1].extra.sql).toBe(sql);
  expect(bodies.join()).not.toContain('Kicks');
});
