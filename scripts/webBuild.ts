import { execFileSync } from 'node:child_process';
import { globSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import appConfig from '../app.config';
import { buildIfChanged, runExpoExport } from './buildIfChanged';
import { speedUpWebLoading } from './speedUpWebLoading';

export const WEB_ROOT = resolve('dist/web');

/** Source files that affect only the build for browsers, not the builds for phones. */
const SOURCES = ['public', 'scripts/webBuild.ts', 'scripts/speedUpWebLoading.ts'];

/**
 * Returns the content security policy for the browser build. It allows the app's own files and the
 * servers in the settings. It also allows inline styles, which the components need, and WebAssembly
 * and a worker from a blob URL, which SQLite needs.
 */
function contentPolicy(): string {
  const settings = Object.values(appConfig().extra ?? {}) as string[];
  const settingsOrigins = settings
    .filter((text) => /^https?:/.test(text))
    .map((text) => new URL(text).origin);
  const allowedOrigins = [...new Set(["'self'", ...settingsOrigins])].join(' ');
  return [
    "default-src 'self'",
    "script-src 'self' 'wasm-unsafe-eval'",
    "worker-src 'self' blob:",
    "style-src 'self' 'unsafe-inline'",
    `connect-src ${allowedOrigins} data: blob:`,
    `img-src ${allowedOrigins} data: blob:`,
    `frame-src ${allowedOrigins}`,
    "object-src 'none'",
    "base-uri 'none'",
  ].join('; ');
}

/**
 * Writes the content security policy into the HTML page, so that it applies on every web server
 * without further settings.
 */
function addPolicy(folder: string) {
  const page = join(folder, 'index.html');
  const policy = `<meta http-equiv="Content-Security-Policy" content="${contentPolicy()}" />`;
  writeFileSync(page, readFileSync(page, 'utf8').replace('<head>', `<head>\n    ${policy}`));
}

/**
 * Uploads the source maps to the crash reporting service and deletes them from the build, so that
 * users can't download them.
 */
function uploadSourceMaps(folder: string) {
  for (const task of ['inject', 'upload'])
    execFileSync('node_modules/.bin/sentry-cli', ['sourcemaps', task, folder], {
      stdio: 'inherit',
    });
  for (const map of globSync(join(folder, '**/*.map'))) rmSync(map);
}

/** Builds the app for browsers, unless it was already built from the same sources. */
export const buildWeb = () =>
  buildIfChanged(WEB_ROOT, SOURCES, async (folder) => {
    console.log('Building the browser application: a minute or so, and only when it has changed …');
    if (process.env.SENTRY_AUTH_TOKEN) {
      await runExpoExport(['web'], folder, '--source-maps');
      uploadSourceMaps(folder);
    } else await runExpoExport(['web'], folder);
    addPolicy(folder);
    await speedUpWebLoading(folder);
  });
