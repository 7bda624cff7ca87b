import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type Page } from 'playwright-core';
import { chromiumPath } from '../chromium';

/**
 * Opens a browser with a new, regular profile. In a private window, writing to files takes longer.
 */
export async function openBrowserProfile() {
  const folder = await mkdtemp(join(tmpdir(), 'profile-'));
  const browser = await chromium.launchPersistentContext(folder, {
    executablePath: chromiumPath(),
    viewport: { width: 390, height: 844 },
    // Lets the benchmarks run scripts in the page in spite of its content security policy.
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
  await page.getByLabel('Email').fill('owner@example.com');
  await page.getByLabel('Password', { exact: true }).fill('demo-ranch-1');
}

const pressSignIn = (page: Page) =>
  page.getByRole('button', { name: 'Sign In', exact: true }).click();

/** Signs the owner in, which starts the first load. */
export async function signIn(page: Page): Promise<void> {
  await fillSignInForm(page);
  await pressSignIn(page);
}

/** Signs the owner in and returns the time in milliseconds until the whole ranch is loaded. */
export async function measureFirstLoad(page: Page): Promise<number> {
  await fillSignInForm(page);
  return measureMs(async () => {
    await pressSignIn(page);
    // Subscribes to the store, because polling would make the browser redraw the page continuously.
    await page.evaluate(`new Promise((synced) => {
      const look = () => ranch.store.getState().sync.lastSyncTime !== '' && synced();
      ranch.store.subscribe(look);
      look();
    })`);
  });
}

/** Reloads the app and waits until it has reacted to a first tap. */
export async function restartApp(page: Page): Promise<void> {
  await page.reload({ waitUntil: 'commit' });
  await page.getByRole('tab', { name: 'Activities' }).click();
  await page.getByRole('heading', { name: 'Activities', exact: true }).waitFor();
}
