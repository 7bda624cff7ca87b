import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout } from 'node:timers/promises';
import { DrizzleQueryError } from 'drizzle-orm';

const mockConfig: { SENTRY_DSN?: string } = {};
jest.mock('./config', () => ({ config: mockConfig, isProduction: true }));
jest.mock('./device', () => ({ device: { os: 'android', appVersion: '1.0.0' } }));
jest.mock('./keyValue', () => require('../../tests/doubles/keyValue'));

const heard: { url?: string; body: string }[] = [];
let broken = true;
const recorder = createServer(async (request, response) => {
  if (broken) return void request.socket.destroy();
  let body = '';
  for await (const part of request) body += part;
  heard.push({ url: request.url, body });
  response.end('{}');
});
function notJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch (failure) {
    return failure;
  }
}
const messages = () =>
  heard.map(({ body }) => JSON.parse(body.split('\n')[2] ?? '').exception.values[0].value);

beforeAll((done) => void recorder.listen(0, '127.0.0.1', done));
afterAll(() => recorder.close());

test('failures without a connection are reported at the next start, once and without secrets', async () => {
  const window = new EventTarget();
  // React Native's way to hear of failures is there in a browser, too, but nobody speaks on it.
  const ErrorUtils = { getGlobalHandler: () => {}, setGlobalHandler() {} };
  Object.assign(globalThis, { window, ErrorUtils });
  mockConfig.SENTRY_DSN = `http://key@127.0.0.1:${(recorder.address() as AddressInfo).port}/7`;
  const { crashReports } = require('./crashReports') as typeof import('./crashReports');
  const { ExpectedFailure } = require('./expectedFailure') as typeof import('./expectedFailure');
  const { SqlFailure } = require('./sqlFailure') as typeof import('./sqlFailure');
  crashReports.record(new Error('Lost'));
  crashReports.record(new Error('No https://ranch.example/?token=qk3-Zx_81&Email=a'));
  const sql = 'UPDATE animal SET notes = ?';
  const cause = new SqlFailure(sql, new Error('disk I/O error'));
  const failure = new DrizzleQueryError(sql, ['Kicks'], cause);
  crashReports.record(failure);
  crashReports.record(new ExpectedFailure('Kicks is there already'));
  await setTimeout(100);
  broken = false;

  crashReports.start();
  while (heard.length < 3) await setTimeout(5);
  crashReports.start();
  const nobodyAwaits = (reason: unknown) =>
    window.dispatchEvent(Object.assign(new Event('unhandledrejection'), { reason }));
  nobodyAwaits(failure);
  nobodyAwaits(notJson('{"notes":Kicks}'));
  while (heard.length < 4) await setTimeout(5);
  await setTimeout(50);
  expect(heard[0]?.url).toBe('/api/7/envelope/?sentry_version=7&sentry_key=key');
  expect(messages()).toEqual(['Lost', 'No …', 'disk I/O error', "Unexpected token 'K'"]);
  expect(heard[2]?.body).toContain(sql);
  expect(JSON.stringify(heard)).not.toContain('Kicks');
});
