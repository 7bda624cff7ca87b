/*
 * Finds a Chromium executable and installs one only if the search fails. The search then runs
 * again, because the installers don't return a path.
 */
import { execFileSync, spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { chromium } from 'playwright-core';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

/**
 * The first existing path wins, so `CHROMIUM` takes precedence over installed browsers and
 * Playwright's own copy comes last. A variable with a wrong path is skipped without an error.
 */
const findChromium = (): string | undefined =>
  [
    process.env.CHROMIUM,
    ...NAMES.map((name) => spawnSync('which', [name], { encoding: 'utf8' }).stdout.trim()),
    chromium.executablePath(),
  ].find((path) => path && existsSync(path));

/**
 * Returns the path of the Chromium that the browser tests use. Installs Chromium if it is missing.
 */
export function getChromiumPath(): string {
  const existingPath = findChromium();
  if (existingPath) return existingPath;
  // `getuid` does not exist on Windows, hence the optional call. Installing with apt needs root.
  const debian = process.getuid?.() === 0 && existsSync('/usr/bin/apt-get');
  console.log(
    `Chromium is missing. Installing it with ${debian ? "Debian's package manager" : "the browser driver's installer"} …`,
  );
  if (debian) {
    execFileSync('apt-get', ['update', '-qq'], { stdio: 'inherit' });
    execFileSync('apt-get', ['install', '-y', '-qq', 'chromium'], { stdio: 'inherit' });
  } else {
    execFileSync(process.execPath, ['node_modules/playwright-core/cli.js', 'install', 'chromium'], {
      stdio: 'inherit',
    });
  }
  const installed = findChromium();
  if (!installed) throw new Error('Chromium could not be installed; set CHROMIUM to its path.');
  return installed;
}
