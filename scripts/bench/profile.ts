import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type Page } from 'playwright-core';
import { chromiumPath } from '../chromium';

/** A new ordinary profile of the browser: in a private window every write to a file costs more. */
export async function newProfile() {
  const folder = await mkdtemp(join(tmpdir(), 'profile-'));
  const browser = await chromium.launchPersistentContext(folder, {
    executablePath: chromiumPath(),
    viewport: { width: 390, height: 844 },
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

/** Until the first screen can be used. */
export async function arrive(page: Page, url: string) {
  await page.goto(url, { waitUntil: 'commit' });
  await page.getByRole('button', { name: 'Skip' }).waitFor();
}

/** Signs the owner in; it ends when he has his whole ranch with him. */
export async function firstLoad(page: Page) {
  await page.getByRole('button', { name: 'Skip' }).click();
  await page.getByLabel('Email').fill('owner@example.com');
  await page.getByLabel('Password', { exact: true }).fill('demo-ranch-1');
  await page.getByRole('button', { name: 'Sign In', exact: true }).click();
  await page.waitForFunction('ranch.store.getState().sync.lastSyncTime !== ""');
}
