import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type Page } from 'playwright-core';
import { DEMO_OWNER_LOGIN } from '../../backend/apiClientForTests';
import { getChromiumPath } from '../chromiumPath';

/**
 * Opens a browser with a new, regular profile, because a private browser window writes files more
 * slowly.
 */
export async function openBrowserProfile() {
  const folder = await mkdtemp(join(tmpdir(), 'profile-'));
  const browser = await chromium.launchPersistentContext(folder, {
    executablePath: getChromiumPath(),
    viewport: { width: 390, height: 844 },
    // Switches off the browser's protection against foreign scripts, because the benchmarks run
    // their own scripts in the app's page.
    bypassCSP: true,
  });
  const page = await browser.newPage();
  page.setDefaultTimeout(600_000);
  return {
    page,
    async close() {
      await browser.close();
      await rm(folder, { recursive: true });
    },
  };
}

async function measureMs(work: () => Promise<unknown>): Promise<number> {
  const start = performance.now();
  await work();
  return performance.now() - start;
}

/** Opens the app and returns the time in milliseconds until the first screen can be used. */
export const measureFirstScreen = (page: Page, url: string) =>
  measureMs(async () => {
    await page.goto(url, { waitUntil: 'commit' });
    await page.getByRole('button', { name: 'Skip' }).waitFor();
  });

async function fillSignInForm(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Skip' }).click();
  await page.getByLabel('Email').fill(DEMO_OWNER_LOGIN.email);
  await page.getByLabel('Password', { exact: true }).fill(DEMO_OWNER_LOGIN.password);
}

const pressSignIn = (page: Page) =>
  page.getByRole('button', { name: 'Sign In', exact: true }).click();

/** Signs the ranch owner in, which starts the first download of the ranch's data. */
export async function signIn(page: Page): Promise<void> {
  await fillSignInForm(page);
  await pressSignIn(page);
}

/**
 * Signs the ranch owner in and returns the time in milliseconds until all data of the ranch is on
 * the device.
 */
export async function measureFirstSync(page: Page): Promise<number> {
  await fillSignInForm(page);
  return measureMs(async () => {
    await pressSignIn(page);
    // Waits for a change of the Redux store. Checking the page again and again would make the
    // browser redraw it continuously.
    await page.evaluate(`new Promise((synced) => {
      const look = () => ranch.store.getState().sync.lastSyncTime !== '' && synced();
      ranch.store.subscribe(look);
      look();
    })`);
  });
}

/** Reloads the app in the browser and waits until the app has reacted to a first tap. */
export async function restartApp(page: Page): Promise<void> {
  await page.reload({ waitUntil: 'commit' });
  await page.getByRole('tab', { name: 'Activities' }).click();
  await page.getByRole('heading', { name: 'Activities', exact: true }).waitFor();
}
