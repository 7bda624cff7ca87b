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
const messages = () =>
  heard.map(({ body }) => JSON.parse(body.split('\n')[2] ?? '').exception.values[0].value);

beforeAll((done) => void recorder.listen(0, '127.0.0.1', done));
afterAll(() => recorder.close());

test('failures without a connection are reported at the next start, once and without secrets', async () => {
  Object.assign(globalThis, { ErrorUtils: { getGlobalHandler: () => {}, setGlobalHandler() {} } });
  mockConfig.SENTRY_DSN = `http://key@127.0.0.1:${(recorder.address() as AddressInfo).port}/7`;
  const { crashReports } = require('./crashReports') as typeof import('./crashReports');
  crashReports.record(new Error('Lost'));
  crashReports.record(new Error('No https://ranch.example/?token=qk3-Zx_81&Email=a'));
  const cause = new Error('disk I/O error');
  crashReports.record(new DrizzleQueryError('UPDATE animal SET notes = ?', ['Kicks'], cause));
  await setTimeout(100);
  broken = false;

  crashReports.start();
  while (heard.length < 3) await setTimeout(5);
  crashReports.start();
  await setTimeout(50);
  expect(heard[0]?.url).toBe('/api/7/envelope/?sentry_version=7&sentry_key=key');
  expect(messages()).toEqual(['Lost', 'No …', 'disk I/O error']);
  expect(JSON.stringify(heard)).not.toContain('Kicks');
});
