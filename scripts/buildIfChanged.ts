import { spawn } from 'node:child_process';
import { createHash } from 'node:crypto';
import {
  existsSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs';
import { join } from 'node:path';

/** Everything that a build depends on, besides the settings in the environment. */
const SOURCES = [
  'src',
  'assets',
  'app.config.ts',
  'babel.config.js',
  'metro.config.js',
  'scripts/build.ts',
  'scripts/transformer.cjs',
  'package-lock.json',
];

function* files(path: string): Generator<string> {
  if (!statSync(path).isDirectory()) yield path;
  else for (const name of readdirSync(path).sort()) yield* files(join(path, name));
}

const isTest = (file: string) => /\.test\.tsx?$/.test(file);

/** A size and a time tell a change as well as the text does, and a thousand times faster. */
function fingerprint(sources: string[]): string {
  const hash = createHash('sha256');
  const settings = readFileSync('app.config.ts', 'utf8').match(/[A-Z][A-Z_]{3,}(?=:)/g) ?? [];
  // A build with the token uploads source maps.
  hash.update(`${Boolean(process.env.SENTRY_AUTH_TOKEN)}\n`);
  for (const name of settings) hash.update(`${name}=${process.env[name] ?? ''}\n`);
  for (const file of sources
    .filter((path) => existsSync(path))
    .flatMap((path) => [...files(path)])) {
    if (isTest(file)) continue;
    const { size, mtimeMs } = statSync(file);
    hash.update(`${file} ${size} ${mtimeMs}\n`);
  }
  return hash.digest('hex');
}

/**
 * Makes what is in a folder, unless it was made from the same sources. It is made beside it: another
 * start may be serving what is there, or making the same.
 */
export async function buildIfChanged(
  folder: string,
  ownSources: string[],
  make: (fresh: string) => Promise<void>,
): Promise<void> {
  const note = '.made-from';
  const sources = fingerprint([...SOURCES, ...ownSources]);
  const isMade = () =>
    existsSync(join(folder, note)) && readFileSync(join(folder, note), 'utf8') === sources;
  if (isMade()) return;
  const fresh = `${folder}.${process.pid}`;
  try {
    await make(fresh);
    if (isMade()) return;
    writeFileSync(join(fresh, note), sources);
    rmSync(folder, { recursive: true, force: true });
    renameSync(fresh, folder);
  } finally {
    rmSync(fresh, { recursive: true, force: true });
  }
}

type Platform = 'web' | 'android' | 'ios';

/** What the bundler has to say is told when it fails. */
export async function runExpoExport(
  platforms: Platform[],
  folder: string,
  ...options: string[]
): Promise<void> {
  const named = platforms.flatMap((platform) => ['--platform', platform]);
  const order = ['export', ...named, '--output-dir', folder, ...options];
  const build = spawn(process.execPath, ['node_modules/expo/bin/cli', ...order], {
    env: { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' },
  });
  const said: Buffer[] = [];
  for (const output of [build.stdout, build.stderr]) output.on('data', (text) => said.push(text));
  await new Promise<void>((resolve, reject) => {
    build.on('error', reject);
    build.on('close', (code) => {
      if (code === 0) return resolve();
      console.error(Buffer.concat(said).toString());
      reject(new Error(`The build for ${platforms.join(' and ')} has failed, see above.`));
    });
  });
}
