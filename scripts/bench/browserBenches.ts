import type { Page } from 'playwright-core';
import { type Backend, startBackend } from '../../backend/server';
import { WEB_ROOT } from '../webBuild';
import {
  measureFirstScreen,
  measureFirstSync,
  openBrowserProfile,
  restartApp,
} from './browserMeasurements';
import { checkLimitsAndReportResult, compareWithSimplerCode } from './compareWithSimplerCode';
import { startSlowConnection } from './slowConnection';

/**
 * Script that measures in the browser how long the app needs to read a page of the herd list, and
 * how long the two SQL statements for it need alone. Returns the fastest time of each.
 */
const HERD_PAGE = `(async () => {
  const chosen = 'FROM animal WHERE isDeleted = 0 AND animalStatusId = 1 AND animalTypeId IN (1, 2, 3)';
  const best = [Infinity, Infinity];
  for (let round = 0; round < 100; round++) {
    const start = performance.now();
    await ranch.herd({ STATUS: [1], TYPE: [1, 2, 3], ACTIVITY_TABLE_NAME: 'weaningActivity' });
    const between = performance.now();
    await ranch.sql('SELECT count(*) ' + chosen);
    await ranch.sql('SELECT * ' + chosen + ' ORDER BY updated_at DESC, visualId LIMIT 30');
    const end = performance.now();
    best[0] = Math.min(best[0], between - start);
    best[1] = Math.min(best[1], end - between);
  }
  return best;
})()`;

/**
 * Longest time in milliseconds that the first download of a ranch's data may take after a sign-in.
 */
const MAX_FIRST_LOAD_MS = 7_500;

const evaluate = <Result>(page: Page, script: string) => page.evaluate(script) as Promise<Result>;

async function measureAtFullSpeed(backend: Backend): Promise<void> {
  let firstLoad = Number.POSITIVE_INFINITY;
  for (let round = 1; round <= 3; round++) {
    const { page, close } = await openBrowserProfile();
    await measureFirstScreen(page, backend.url);
    firstLoad = Math.min(firstLoad, await measureFirstSync(page));
    if (round === 1) {
      const [appTime, sqlTime] = await evaluate<[number, number]>(page, HERD_PAGE);
      const name = 'a filtered page of 10,000 animals, in the browser';
      checkLimitsAndReportResult({ name, maxRatio: 3, maxMs: 10 }, appTime, sqlTime);
    }
    await close();
  }
  checkLimitsAndReportResult(
    { name: 'first load of 10,000 animals, in the browser', maxRatio: 1 },
    firstLoad,
    MAX_FIRST_LOAD_MS,
  );
}

async function measureOnSlowConnection(backend: Backend): Promise<void> {
  const connection = await startSlowConnection(Number(new URL(backend.url).port));
  const { page, close } = await openBrowserProfile();
  const firstScreen = await measureFirstScreen(page, connection.url);
  const name = 'first screen over a slow connection';
  checkLimitsAndReportResult(
    { name, maxRatio: 2, maxMs: 3_000 },
    firstScreen,
    connection.minDuration(connection.bytes()),
  );

  const before = connection.bytes();
  const firstLoad = await measureFirstSync(page);
  const size = connection.bytes() - before;
  checkLimitsAndReportResult(
    {
      name: `first load over a slow connection, ${(size / 1e6).toFixed(1)} MB`,
      // The download may take at most 20 seconds: 6.6 times the 3 seconds that the connection needs
      // for the data alone.
      maxRatio: 6.6,
      maxMs: 20_000,
    },
    firstLoad,
    connection.minDuration(size),
  );
  await close();
  connection.close();
}

async function measureRestarts(backends: [Backend, Backend]): Promise<void> {
  const [big, small] = await Promise.all([openBrowserProfile(), openBrowserProfile()]);
  for (const [index, { page }] of [big, small].entries()) {
    await measureFirstScreen(page, (backends[index] as Backend).url);
    await measureFirstSync(page);
  }
  await compareWithSimplerCode({
    name: 'start with 10,000 animals, beside 100',
    measured: () => restartApp(big.page),
    baseline: () => restartApp(small.page),
    maxRatio: 1.5,
  });
  await Promise.all([big.close(), small.close()]);
}

export async function runBrowserBenches(big: Backend): Promise<void> {
  const small = await startBackend({
    webRoot: WEB_ROOT,
    ranch: { animals: 100, activities: 500 },
  });
  await measureAtFullSpeed(big);
  await measureOnSlowConnection(big);
  await measureRestarts([big, small]);
  await small.close();
}
