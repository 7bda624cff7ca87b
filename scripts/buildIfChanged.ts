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

/**
 * Files and folders that affect every build of the app. If one of them changes, the app is built
 * again.
 */
const SOURCES = [
  'src',
  'assets',
  'app.config.ts',
  'babel.config.js',
  'metro.config.js',
  'scripts/buildIfChanged.ts',
  'scripts/transformer.cjs',
  'package-lock.json',
];

function* files(path: string): Generator<string> {
  if (!statSync(path).isDirectory()) yield path;
  else for (const name of readdirSync(path).sort()) yield* files(join(path, name));
}

const isTest = (file: string) => /\.test\.tsx?$/.test(file);

/**
 * Returns a hash that changes when the source files or the build settings change. Uses the size and
 * the modification time of each file, because reading all files would take much longer.
 */
function fingerprint(sources: string[]): string {
  const hash = createHash('sha256');
  const settings = readFileSync('app.config.ts', 'utf8').match(/[A-Z][A-Z_]{3,}(?=:)/g) ?? [];
  // If `SENTRY_AUTH_TOKEN` is set, the build also creates and uploads source maps. The hash
  // therefore depends on whether the token is set.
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
 * Builds the app into a folder, unless the folder already contains a build of the same sources.
 * Builds into a temporary folder first, because another process may be using the folder.
 */
export async function buildIfChanged(
  folder: string,
  ownSources: string[],
  build: (temporaryFolder: string) => Promise<void>,
): Promise<void> {
  const fingerprintFile = '.made-from';
  const sources = fingerprint([...SOURCES, ...ownSources]);
  const isUpToDate = () =>
    existsSync(join(folder, fingerprintFile)) &&
    readFileSync(join(folder, fingerprintFile), 'utf8') === sources;
  if (isUpToDate()) return;
  const temporaryFolder = `${folder}.${process.pid}`;
  try {
    await build(temporaryFolder);
    if (isUpToDate()) return;
    writeFileSync(join(temporaryFolder, fingerprintFile), sources);
    rmSync(folder, { recursive: true, force: true });
    renameSync(temporaryFolder, folder);
  } finally {
    rmSync(temporaryFolder, { recursive: true, force: true });
  }
}

type Platform = 'web' | 'android' | 'ios';

/**
 * Bundles the app for one or several platforms with `expo export`. Prints the output of the bundler
 * only if it fails.
 */
export async function runExpoExport(
  platforms: Platform[],
  folder: string,
  ...options: string[]
): Promise<void> {
  const platformOptions = platforms.flatMap((platform) => ['--platform', platform]);
  const args = ['export', ...platformOptions, '--output-dir', folder, ...options];
  const build = spawn(process.execPath, ['node_modules/expo/bin/cli', ...args], {
    env: {
      ...process.env,
      EXPO_OFFLINE: '1',
      EXPO_NO_TELEMETRY: '1',
      // Otherwise the settings of the last release in `.env.production.local` would apply.
      EXPO_NO_DOTENV: '1',
    },
  });
  const outputChunks: Buffer[] = [];
  for (const output of [build.stdout, build.stderr])
    output.on('data', (text) => outputChunks.push(text));
  await new Promise<void>((resolve, reject) => {
    build.on('error', reject);
    build.on('close', (code) => {
      if (code === 0) return resolve();
      console.error(Buffer.concat(outputChunks).toString());
      reject(new Error(`The build for ${platforms.join(' and ')} has failed, see above.`));
    });
  });
}
