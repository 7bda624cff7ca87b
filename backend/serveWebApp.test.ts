import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Backend, startBackend } from './server';

const HASHED = `/_expo/index-${'0a'.repeat(16)}.js`;

let root: string;
let backend: Backend;
let apiServer: Backend;
beforeAll(async () => {
  root = mkdtempSync(join(tmpdir(), 'website-'));
  mkdirSync(join(root, '_expo'));
  writeFileSync(join(root, 'index.html'), 'start');
  writeFileSync(join(root, HASHED), 'script');
  backend = await startBackend({ ranch: 'empty', webRoot: root });
  apiServer = await startBackend({ ranch: 'empty' });
});
afterAll(async () => {
  await backend.close();
  await apiServer.close();
  rmSync(root, { recursive: true });
});

test('responses of the API are not cached', async () => {
  const { headers } = await fetch(`${backend.apiUrl}/common/language`);
  expect(headers.get('cache-control')).toBe('no-store');
});

test.each([
  ['the start page', '/', 200, 'start', 'no-cache'],
  ['a screen of the app', '/Cattle/12', 200, 'start', 'no-cache'],
  ['a file with a hash in its name', HASHED, 200, 'script', 'public, max-age=31536000, immutable'],
  ['a missing file', '/missing.js', 404, '', null],
])(
  '%s has the correct status, content and cache header',
  async (_, path, status, text, caching) => {
    const response = await fetch(backend.url + path);
    expect([response.status, await response.text()]).toEqual([status, text]);
    expect(response.headers.get('cache-control')).toBe(caching);
    if (status === 200) {
      expect(response.headers.get('content-security-policy')).toBe("frame-ancestors 'self'");
      expect(response.headers.get('referrer-policy')).toBe('no-referrer');
    }
  },
);

test('a server without the browser app still serves the pages that phones open', async () => {
  const getStatus = async (path: string) => (await fetch(apiServer.url + path)).status;
  expect(await Promise.all(['/privacy.html', '/drawing.html', '/'].map(getStatus))).toEqual([
    200, 200, 404,
  ]);
});

test('serves the files that allow phones to open links in mails in the app', async () => {
  const getFile = async (name: string) =>
    (await fetch(`${backend.url}/.well-known/${name}`)).json();
  expect(await getFile('assetlinks.json')).toMatchObject([
    { target: { package_name: 'org.example.ranchrecords' } },
  ]);
  const { applinks } = await getFile('apple-app-site-association');
  expect(applinks.details[0].components).toEqual([{ '/': '/', '?': { redirectTo: '?*' } }]);
});
