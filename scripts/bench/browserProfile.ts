import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type Page } from 'playwright-core';
import { chromiumPath } from '../chromium';

/** A new ordinary profile of the browser: in a private window every write to a file costs more. */
export async function openBrowserProfile() {
  const folder = await mkdtemp(join(tmpdir(), 'profile-'));
  const browser = await chromium.launchPersistentContext(folder, {
    executablePath: chromiumPath(),
    viewport: { width: 390, height: 844 },
    // The page would refuse what a bench asks it.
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

async function timed(work: () => Promise<unknown>): Promise<number> {
  const start = performance.now();
  await work();
  return performance.now() - start;
}

/** How long it takes until the first screen can be used. */
export const measureFirstScreen = (page: Page, url: string) =>
  timed(async () => {
    await page.goto(url, { waitUntil: 'commit' });
    await page.getByRole('button', { name: 'Skip' }).waitFor();
  });

async function introduceOwner(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Skip' }).click();
  await page.getByLabel('Email').fill('owner@example.com');
  await page.getByLabel('Password', { exact: true }).fill('demo-ranch-1');
}

const press = (page: Page) => page.getByRole('button', { name: 'Sign In', exact: true }).click();

/** Signs the owner in; the ranch begins to arrive. */
export async function signIn(page: Page): Promise<void> {
  await introduceOwner(page);
  await press(page);
}

/** Signs the owner in, and tells how long it takes until the whole ranch is there. */
export async function measureFirstLoad(page: Page): Promise<number> {
  await introduceOwner(page);
  return timed(async () => {
    await press(page);
    // Asking again and again would have the page drawn again and again.
    await page.evaluate(`new Promise((synced) => {
      const look = () => ranch.store.getState().sync.lastSyncTime !== '' && synced();
      ranch.store.subscribe(look);
      look();
    })`);
  });
}

/** Opens the application anew, until the first tap is answered. */
export async function restartApp(page: Page): Promise<void> {
  await page.reload({ waitUntil: 'commit' });
  await page.getByRole('tab', { name: 'Activities' }).click();
  await page.getByRole('heading', { name: 'Activities', exact: true }).waitFor();
}
