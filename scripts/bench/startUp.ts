import { type Browser, chromium } from 'playwright-core';
import { startBackend } from '../../backend/server';
import { chromiumPath } from '../chromium';
import { buildWeb, WEB_ROOT } from '../webBuild';
import { compare } from './compare';

/** A browser profile in which the owner is signed in, with the whole ranch on the phone. */
async function ranchOf(browser: Browser, animals: number) {
  const backend = await startBackend({
    webRoot: WEB_ROOT,
    ranch: { animals, activities: animals * 5 },
  });
  // The page would refuse the question whether its sync has ended.
  const page = await (await browser.newContext({ bypassCSP: true })).newPage();
  page.setDefaultTimeout(600_000);
  await page.goto(backend.url);
  await page.getByRole('button', { name: 'Skip' }).click();
  await page.getByLabel('Email').fill('owner@example.com');
  await page.getByLabel('Password', { exact: true }).fill('demo-ranch-1');
  await page.getByRole('button', { name: 'Sign In', exact: true }).click();
  await page.waitForFunction('ranch.store.getState().sync.lastSyncTime !== ""');

  /** Opens the application anew, until the first tap is answered. */
  const start = async () => {
    await page.reload({ waitUntil: 'commit' });
    await page.getByRole('tab', { name: 'Activities' }).click();
    await page.getByRole('heading', { name: 'Activities', exact: true }).waitFor();
  };
  return { start, close: () => backend.close() };
}

export async function startUpBenches() {
  await buildWeb();
  const browser = await chromium.launch({ executablePath: chromiumPath() });
  const big = await ranchOf(browser, 10_000);
  const small = await ranchOf(browser, 100);
  await compare({
    name: 'start with 10,000 animals, beside 100',
    ours: big.start,
    bare: small.start,
    atMost: 1.5,
  });
  await browser.close();
  await Promise.all([big.close(), small.close()]);
}
