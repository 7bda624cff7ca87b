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
function getParseError(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch (error) {
    return error;
  }
}
const reports = () => bodies.map((body) => JSON.parse(body.split('\n')[2] ?? ''));

beforeAll((done) => void service.listen(0, '127.0.0.1', done));
afterAll(() => service.close());

test('a report contains the cause and its source file, but no secrets and no record values', async () => {
  // The app loads the crash report library after a delay. With real timers, this would happen after
  // the end of the test.
  jest.useFakeTimers({ advanceTimers: true });
  const window = new EventTarget();
  Object.assign(globalThis, { window, addEventListener() {} });
  mockConfig.SENTRY_DSN = `http://key@127.0.0.1:${(service.address() as AddressInfo).port}/7`;
  const { crashReports } = require('./crashReports') as typeof import('./crashReports');
  const { ErrorWithoutCrashReport } =
    require('./errorWithoutCrashReport') as typeof import('./errorWithoutCrashReport');
  const { SqlError } = require('./sqlError') as typeof import('./sqlError');
  const sql = 'UPDATE animal SET notes = ?';
  const cause = new SqlError(sql, new Error('disk I/O error'));
  const error = new DrizzleQueryError(sql, ['Kicks'], cause);
  const reject = (reason: unknown) =>
    window.dispatchEvent(Object.assign(new Event('unhandledrejection'), { reason }));

  crashReports.start();
  crashReports.record(new Error('No https://ranch.example/?token=qk3-Zx_81&Email=a'));
  crashReports.record(new ErrorWithoutCrashReport('Kicks is there already'));
  crashReports.record(error);
  reject(error);
  reject(getParseError('{"notes":Kicks}'));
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
