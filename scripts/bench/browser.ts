import type { Page } from 'playwright-core';
import { type Backend, startBackend } from '../../backend/server';
import { WEB_ROOT } from '../webBuild';
import {
  measureFirstLoad,
  measureFirstScreen,
  openBrowserProfile,
  restartApp,
} from './browserProfile';
import { compare, reportResult } from './compare';
import { startSlowConnection } from './slowConnection';

/** A page of the herd, newest change first, beside the two bare statements that it needs. */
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

/** How long somebody waits for the whole ranch after the first sign-in, in milliseconds. */
const PATIENCE = 5_000;

const evaluate = <Result>(page: Page, script: string) => page.evaluate(script) as Promise<Result>;

async function onThisMachine(backend: Backend): Promise<void> {
  let load = Number.POSITIVE_INFINITY;
  for (let round = 1; round <= 3; round++) {
    const { page, close } = await openBrowserProfile();
    await measureFirstScreen(page, backend.url);
    load = Math.min(load, await measureFirstLoad(page));
    if (round === 1) {
      const [ours, theirs] = await evaluate<[number, number]>(page, HERD_PAGE);
      const name = 'a filtered page of 10,000 animals, in the browser';
      reportResult({ name, atMost: 3, within: 4 }, ours, theirs);
    }
    await close();
  }
  reportResult({ name: 'first load of 10,000 animals, in the browser', atMost: 1 }, load, PATIENCE);
}

async function overWeakLine(backend: Backend): Promise<void> {
  const line = await startSlowConnection(Number(new URL(backend.url).port));
  const { page, close } = await openBrowserProfile();
  const arrival = await measureFirstScreen(page, line.url);
  const name = 'first screen over a weak line';
  reportResult({ name, atMost: 2, within: 2_500 }, arrival, line.least(line.bytes()));

  const before = line.bytes();
  const load = await measureFirstLoad(page);
  const size = line.bytes() - before;
  reportResult(
    {
      name: `first load over a weak line, ${(size / 1e6).toFixed(1)} MB`,
      // 20 seconds beside the 3 that the line needs for the bytes alone.
      atMost: 6.6,
      within: 20_000,
    },
    load,
    line.least(size),
  );
  await close();
  line.close();
}

async function startsOf(backends: [Backend, Backend]): Promise<void> {
  const [big, small] = await Promise.all([openBrowserProfile(), openBrowserProfile()]);
  for (const [at, { page }] of [big, small].entries()) {
    await measureFirstScreen(page, (backends[at] as Backend).url);
    await measureFirstLoad(page);
  }
  await compare({
    name: 'start with 10,000 animals, beside 100',
    ours: () => restartApp(big.page),
    bare: () => restartApp(small.page),
    atMost: 1.5,
  });
  await Promise.all([big.close(), small.close()]);
}

export async function browserBenches(big: Backend): Promise<void> {
  const small = await startBackend({
    webRoot: WEB_ROOT,
    ranch: { animals: 100, activities: 500 },
  });
  await onThisMachine(big);
  await overWeakLine(big);
  await startsOf([big, small]);
  await small.close();
}
