import { spawn } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';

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
  'scripts/transformer.cjs',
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

export function exportFor(platform: 'web' | 'android' | 'ios', folder: string): Promise<void> {
  const build = spawn('expo', ['export', '--platform', platform, '--output-dir', folder], {
    stdio: 'inherit',
    env: { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' },
  });
  return new Promise((resolve, reject) => {
    build.on('error', reject);
    build.on('exit', (code) =>
      code === 0 ? resolve() : reject(new Error(`The ${platform} build has failed, see above.`)),
    );
  });
}

/** Builds the browser application unless the last build was made from the same sources. */
export async function buildWeb(): Promise<void> {
  const sources = fingerprint();
  if (existsSync(MADE_FROM) && readFileSync(MADE_FROM, 'utf8') === sources) return;
  console.log('Building the browser application (only after a change of its sources) …');
  await exportFor('web', WEB_ROOT);
  writeFileSync(MADE_FROM, sources);
}
