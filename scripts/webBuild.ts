import { execFileSync } from 'node:child_process';
import { globSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import appConfig from '../app.config';
import { buildIfChanged, runExpoExport } from './buildIfChanged';
import { optimizeWebBuild } from './optimizeWebBuild';

export const WEB_ROOT = resolve('dist/web');

/** What only the browser's build depends on. */
const SOURCES = ['public', 'scripts/webBuild.ts', 'scripts/packWeb.ts'];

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

/** Gives the source maps to the service for crash reports, and to nobody else. */
function uploadSourceMaps(folder: string) {
  for (const task of ['inject', 'upload'])
    execFileSync('node_modules/.bin/sentry-cli', ['sourcemaps', task, folder], {
      stdio: 'inherit',
    });
  for (const map of globSync(join(folder, '**/*.map'))) rmSync(map);
}

/** Builds the browser application unless the last build was made from the same sources. */
export const buildWeb = () =>
  buildIfChanged(WEB_ROOT, SOURCES, async (folder) => {
    console.log('Building the browser application: a minute or so, and only when it has changed …');
    if (process.env.SENTRY_AUTH_TOKEN) {
      await runExpoExport(['web'], folder, '--source-maps');
      uploadSourceMaps(folder);
    } else await runExpoExport(['web'], folder);
    addPolicy(folder);
    await optimizeWebBuild(folder);
  });
