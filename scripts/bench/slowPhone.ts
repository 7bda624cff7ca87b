/*
 * Runs the web app in browser pages with a throttled processor and checks how fast it answers with
 * a big ranch. First it types and scrolls during the first load and keeps the longest blocking
 * task. Then two pages, one on a backend with 10,000 animals and one on a backend with 100, finish
 * their first load at full speed, are slowed down and go through the same jobs, with the dashboard
 * as the starting point.
 */
import type { Page } from 'playwright-core';
import { type Backend, startBackend } from '../../backend/server';
import { WEB_ROOT } from '../webBuild';
import {
  measureFirstLoad,
  measureFirstScreen,
  openBrowserProfile,
  restartApp,
  signIn,
} from './browserProfile';
import { compare, reportResult } from './compare';

/** How many times slower than this machine the phone is. */
const SLOWER = 5;
/** From here on a letter or a finger's move waits noticeably for its answer, in milliseconds. */
const NOTICED = 200;
/**
 * With the pause of 200 ms after a press, 60 presses take at least 12 seconds.
 */
const LETTERS = 60;
const SETTLED = 1000;

/**
 * Hidden matches don't count, so a covered screen cannot end a wait too early. `first` is needed
 * because Playwright refuses to act on several matches.
 */
const seen = (page: Page, role: 'button' | 'checkbox' | 'heading' | 'tab', name: string | RegExp) =>
  page.getByRole(role, { name }).filter({ visible: true }).first();
const searchField = (page: Page) => page.getByPlaceholder(/^Search/).filter({ visible: true });

const home = async (page: Page) => {
  await page.evaluate(`ranch.open('Dashboard')`);
  await seen(page, 'heading', /Dairy$/).waitFor();
  // What it covers has gone by then.
  await page.waitForTimeout(SETTLED);
};

/** What people open all day, each from the dashboard. */
const jobs: { name: string; open(page: Page): Promise<unknown> }[] = [
  { name: 'start', open: restartApp },
  {
    name: 'herd',
    async open(page) {
      await seen(page, 'tab', 'Cattle').click();
      await seen(page, 'checkbox', /^Select/).waitFor();
    },
  },
  {
    name: 'search',
    async open(page) {
      // `Object.values` turns a row such as `{ visualId: '17' }` into `['17']`, so the tag is the
      // first value of the first row. If no animal has status 1, the destructuring throws.
      const [[tag]] = (await page.evaluate(
        `ranch.sql('SELECT visualId FROM animal WHERE animalStatusId = 1 ORDER BY updated_at LIMIT 1').then((rows) => rows.map(Object.values))`,
      )) as [[string]];
      await seen(page, 'tab', 'Cattle').click();
      await searchField(page).fill(tag);
      await seen(page, 'checkbox', `Select ${tag}`).waitFor();
      await searchField(page).fill('');
    },
  },
  {
    name: 'chooser',
    async open(page) {
      await page.evaluate(`ranch.open('AnimalListing')`);
      await seen(page, 'checkbox', /^Select/).waitFor();
    },
  },
  {
    name: 'history',
    async open(page) {
      await seen(page, 'tab', 'History').click();
      await seen(page, 'button', /\d Activit(y|ies)$/).waitFor();
    },
  },
  {
    name: 'dashboard',
    async open(page) {
      await seen(page, 'tab', 'Cattle').click();
      await seen(page, 'checkbox', /^Select/).waitFor();
      // Subscribes before opening the dashboard, so that no change of the state is missed.
      // `evaluate` waits for the promise, and further calls of `read` have no effect once it is
      // resolved.
      await page.evaluate(`new Promise((read) => {
        const { store } = ranch;
        store.dispatch({ type: 'DASHBOARD_READ', payload: { readOf: '', failed: [] } });
        store.subscribe(() => store.getState().dashboard.readOf && read());
        ranch.open('Dashboard');
      })`);
    },
  },
];

/**
 * Hands out the throttle as a function instead of applying it, so that callers can sign in or load
 * at full speed first.
 */
async function slowPhone(backend: Backend) {
  const { page, close } = await openBrowserProfile();
  const device = await page.context().newCDPSession(page);
  const slow = () => device.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
  await measureFirstScreen(page, backend.url);
  return { page, close, slow };
}

/** The longest time that the page answers nobody, while somebody types and scrolls during the first load. */
async function longestTask(backend: Backend): Promise<number> {
  const { page, close, slow } = await slowPhone(backend);
  await signIn(page);
  await seen(page, 'tab', 'Cattle').click();
  await searchField(page).click();
  await slow();
  // Browsers report a task as `longtask` only from 50 ms on, so a result of 0 means that no task
  // took that long after the throttling.
  await page.evaluate(`{
    window.longest = 0;
    new PerformanceObserver((list) => {
      for (const { duration } of list.getEntries()) longest = Math.max(longest, duration);
    }).observe({ entryTypes: ['longtask'] });
  }`);
  // Even numbers type a g and odd ones delete it, so the search changes with each press and
  // nothing is left of it after the sixtieth.
  for (let letter = 0; letter < LETTERS; letter++) {
    await page.keyboard.press(letter % 2 ? 'Backspace' : 'g');
    await page.mouse.wheel(0, 200);
    await page.waitForTimeout(200);
  }
  const longest = (await page.evaluate('longest')) as number;
  await close();
  return longest;
}

/** A big ranch on a cheap phone, beside a small one on the same. */
export async function slowPhoneBenches(): Promise<void> {
  const sizes = [
    { animals: 10_000, activities: 50_000, tasks: 5_000 },
    { animals: 100, activities: 500, tasks: 50 },
  ];
  const [big, small] = (await Promise.all(
    sizes.map((ranch) => startBackend({ webRoot: WEB_ROOT, ranch })),
  )) as [Backend, Backend];
  reportResult(
    { name: 'longest task on a cheap phone, typing in a first load', atMost: 1 },
    await longestTask(big),
    NOTICED,
  );
  const ours = await slowPhone(big);
  const bare = await slowPhone(small);
  // The first load must be over before the throttle goes on; otherwise the jobs would compete with
  // it for the processor.
  for (const { page, slow } of [ours, bare]) {
    await measureFirstLoad(page);
    await slow();
  }
  for (const { name, open } of jobs) {
    await compare({
      name: `${name} on a cheap phone, beside a herd of 100`,
      rounds: 3,
      prepare: () => Promise.all([home(ours.page), home(bare.page)]),
      ours: () => open(ours.page),
      bare: () => open(bare.page),
      atMost: 2,
    });
  }
  await Promise.all([ours, bare, big, small].map((one) => one.close()));
}
