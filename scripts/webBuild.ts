import { spawn } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import appConfig from '../app.config';
import { packWeb } from './packWeb';

export const WEB_ROOT = resolve('dist/web');
const MADE_FROM = join(WEB_ROOT, '.made-from');

/** Everything that a browser build depends on, besides the settings in the environment. */
const SOURCES = [
  'src',
  'assets',
  'public',
  'app.config.ts',
  'babel.config.js',
  'metro.config.js',
  'scripts/showCode.cjs',
  'scripts/transformer.cjs',
  'scripts/webBuild.ts',
  'scripts/packWeb.ts',
  'package-lock.json',
];

function* files(path: string): Generator<string> {
  if (!statSync(path).isDirectory()) yield path;
  else for (const name of readdirSync(path).sort()) yield* files(join(path, name));
}

/** A size and a time tell a change as well as the text does, and a thousand times faster. */
function fingerprint(): string {
  const hash = createHash('sha256');
  const settings = readFileSync('app.config.ts', 'utf8').match(/[A-Z][A-Z_]{3,}(?=:)/g) ?? [];
  for (const name of settings) hash.update(`${name}=${process.env[name] ?? ''}\n`);
  for (const file of SOURCES.filter((path) => existsSync(path)).flatMap((path) => [
    ...files(path),
  ])) {
    const { size, mtimeMs } = statSync(file);
    hash.update(`${file} ${size} ${mtimeMs}\n`);
  }
  return hash.digest('hex');
}

/**
 * What the page may load: its own files, and what its settings name. Styles stand in the elements
 * themselves; SQLite is compiled while it loads, by a worker that the page writes.
 */
function contentPolicy(): string {
  const settings = Object.values(appConfig().extra ?? {}) as string[];
  const named = settings
    .filter((text) => /^https?:/.test(text))
    .map((text) => new URL(text).origin);
  const known = [...new Set(["'self'", ...named])].join(' ');
  return [
    "default-src 'self'",
    "script-src 'self' 'wasm-unsafe-eval'",
    "worker-src 'self' blob:",
    "style-src 'self' 'unsafe-inline'",
    `connect-src ${known} data: blob:`,
    `img-src ${known} data: blob:`,
    `frame-src ${known}`,
    "object-src 'none'",
    "base-uri 'none'",
  ].join('; ');
}

/** The page says it itself, so that every host keeps it. */
function addPolicy(folder: string) {
  const page = join(folder, 'index.html');
  const policy = `<meta http-equiv="Content-Security-Policy" content="${contentPolicy()}" />`;
  writeFileSync(page, readFileSync(page, 'utf8').replace('<head>', `<head>\n    ${policy}`));
}

/** What the bundler has to say is told when it fails. */
export async function exportFor(
  platform: 'web' | 'android' | 'ios',
  folder: string,
): Promise<void> {
  const build = spawn('expo', ['export', '--platform', platform, '--output-dir', folder], {
    env: { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' },
  });
  const said: Buffer[] = [];
  for (const output of [build.stdout, build.stderr]) output.on('data', (text) => said.push(text));
  await new Promise<void>((resolve, reject) => {
    build.on('error', reject);
    build.on('close', (code) => {
      if (code === 0) return resolve();
      console.error(Buffer.concat(said).toString());
      reject(new Error(`The ${platform} build has failed, see above.`));
    });
  });
  if (platform === 'web') addPolicy(folder);
}

/** Builds the browser application unless the last build was made from the same sources. */
export async function buildWeb(): Promise<void> {
  const sources = fingerprint();
  if (existsSync(MADE_FROM) && readFileSync(MADE_FROM, 'utf8') === sources) return;
  console.log('Building the browser application: a minute or so, and only when it has changed …');
  await exportFor('web', WEB_ROOT);
  await packWeb(WEB_ROOT);
  writeFileSync(MADE_FROM, sources);
}
