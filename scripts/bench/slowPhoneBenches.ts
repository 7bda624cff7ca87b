/*
 * Measures how the amount of data affects the web app on a slow processor. Two backends serve a
 * large and a small ranch. A first page, on the large one, yields the longest blocking task during
 * the first download and is closed again. After that, one page per ranch downloads its data
 * unthrottled, gets slowed down and opens the same screens, so that the small ranch serves as the
 * baseline for the large one.
 */
import type { Page } from 'playwright-core';
import { type Backend, startBackend } from '../../backend/server';
import { WEB_ROOT } from '../webBuild';
import {
  measureFirstScreen,
  measureFirstSync,
  openBrowserProfile,
  restartApp,
  signIn,
} from './browserMeasurements';
import { checkLimitsAndReportResult, compareWithSimplerCode } from './compareWithSimplerCode';

/** Factor by which the simulated phone is slower than this computer. */
const CPU_SLOWDOWN = 5;
/** Delay in milliseconds from which users notice that the app does not react. */
const NOTICEABLE_DELAY_MS = 200;
/**
 * An even number, so that the last press is a Backspace and the search field ends as it began.
 */
const KEY_PRESSES = 60;
const SCREEN_CHANGE_MS = 1000;

/**
 * Returns a locator, which searches the page anew at each use, so it can be created before the
 * element appears. Without `first`, a click or a wait would fail as soon as two visible elements
 * match, as with the checkboxes of a list.
 */
const visibleElement = (
  page: Page,
  role: 'button' | 'checkbox' | 'heading' | 'tab',
  name: string | RegExp,
) => page.getByRole(role, { name }).filter({ visible: true }).first();
/**
 * Has no `first`, so an action fails if two search fields are visible at once.
 */
const searchField = (page: Page) => page.getByPlaceholder(/^Search/).filter({ visible: true });

const openDashboard = async (page: Page) => {
  await page.evaluate(`ranch.open('Dashboard')`);
  await visibleElement(page, 'heading', /Dairy$/).waitFor();
  // After the benchmark has opened a screen, waits until the previous screen has disappeared.
  await page.waitForTimeout(SCREEN_CHANGE_MS);
};

/** Screens that users open often. The benchmark opens each of them from the dashboard. */
const screens: { name: string; open(page: Page): Promise<unknown> }[] = [
  { name: 'start', open: restartApp },
  {
    name: 'herd',
    async open(page) {
      await visibleElement(page, 'tab', 'Cattle').click();
      await visibleElement(page, 'checkbox', /^Select/).waitFor();
    },
  },
  {
    name: 'search',
    async open(page) {
      // The query runs inside the page and its time is part of the measurement. A result of `[{
      // visualId: '17' }]` arrives here as `[['17']]`; an empty result makes the destructuring
      // throw.
      const [[tag]] = (await page.evaluate(
        `ranch.sql('SELECT visualId FROM animal WHERE animalStatusId = 1 ORDER BY updated_at LIMIT 1').then((rows) => rows.map(Object.values))`,
      )) as [[string]];
      await visibleElement(page, 'tab', 'Cattle').click();
      await searchField(page).fill(tag);
      await visibleElement(page, 'checkbox', `Select ${tag}`).waitFor();
      // Clears the filter, so that the list is not still reduced to one tag when a later round or
      // screen uses it.
      await searchField(page).fill('');
    },
  },
  {
    name: 'chooser',
    async open(page) {
      await page.evaluate(`ranch.open('AnimalListing')`);
      await visibleElement(page, 'checkbox', /^Select/).waitFor();
    },
  },
  {
    name: 'history',
    async open(page) {
      await visibleElement(page, 'tab', 'History').click();
      // The count shows that activities have arrived: "1 Activity" and "12 Activities" both match,
      // a plain "Activities" does not.
      await visibleElement(page, 'button', /\d Activit(y|ies)$/).waitFor();
    },
  },
  {
    name: 'dashboard',
    async open(page) {
      await visibleElement(page, 'tab', 'Cattle').click();
      await visibleElement(page, 'checkbox', /^Select/).waitFor();
      // The subscription has to exist before the dashboard opens, or a quick update could pass
      // unnoticed. The promise resolves on the first state change after which `readOf` is set, and
      // `evaluate` returns only then.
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
 * The page returned has shown its first screen but is neither signed in nor throttled. The caller
 * decides when to call `slowDown`.
 */
async function openSlowPhone(backend: Backend) {
  const { page, close } = await openBrowserProfile();
  const device = await page.context().newCDPSession(page);
  const slowDown = () => device.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN });
  await measureFirstScreen(page, backend.url);
  return { page, close, slowDown };
}

/**
 * Measures the longest time in milliseconds for which the app does not react while a user types and
 * scrolls during the first download.
 */
async function measureLongestTask(backend: Backend): Promise<number> {
  const { page, close, slowDown } = await openSlowPhone(backend);
  await signIn(page);
  await visibleElement(page, 'tab', 'Cattle').click();
  // Gives the search field the focus, because `keyboard.press` sends its keys to whatever has it.
  await searchField(page).click();
  await slowDown();
  // The observer sees only tasks from now on, so signing in does not count. Tasks under 50 ms are
  // not reported as `longtask`, and the result stays 0 if there are no longer ones.
  await page.evaluate(`{
    window.longest = 0;
    new PerformanceObserver((list) => {
      for (const { duration } of list.getEntries()) longest = Math.max(longest, duration);
    }).observe({ entryTypes: ['longtask'] });
  }`);
  for (let letter = 0; letter < KEY_PRESSES; letter++) {
    await page.keyboard.press(letter % 2 ? 'Backspace' : 'g');
    await page.mouse.wheel(0, 200);
    await page.waitForTimeout(200);
  }
  const longest = (await page.evaluate('longest')) as number;
  await close();
  return longest;
}

/**
 * Compares how long a simulated slow phone needs to open screens with the data of a large ranch and
 * of a small ranch.
 */
export async function runSlowPhoneBenches(): Promise<void> {
  // Each number of the large ranch is 100 times that of the small one, so the proportions are
  // equal and only the amount differs.
  const sizes = [
    { animals: 10_000, activities: 50_000, tasks: 5_000 },
    { animals: 100, activities: 500, tasks: 50 },
  ];
  const [big, small] = (await Promise.all(
    sizes.map((ranch) => startBackend({ webRoot: WEB_ROOT, ranch })),
  )) as [Backend, Backend];
  checkLimitsAndReportResult(
    { name: 'longest task on a slow phone, typing in a first load', maxRatio: 1 },
    await measureLongestTask(big),
    NOTICEABLE_DELAY_MS,
  );
  const largeRanch = await openSlowPhone(big);
  const smallRanch = await openSlowPhone(small);
  // Throttling begins after the sync, which keeps the preparation short and the sync out of the
  // measurements.
  for (const { page, slowDown } of [largeRanch, smallRanch]) {
    await measureFirstSync(page);
    await slowDown();
  }
  for (const { name, open } of screens) {
    await compareWithSimplerCode({
      name: `${name} on a slow phone, beside a herd of 100`,
      rounds: 3,
      // Both pages return to the dashboard, so that neither has the screen to be measured open
      // already.
      prepare: () => Promise.all([openDashboard(largeRanch.page), openDashboard(smallRanch.page)]),
      measured: () => open(largeRanch.page),
      baseline: () => open(smallRanch.page),
      maxRatio: 3,
    });
  }
  await Promise.all([largeRanch, smallRanch, big, small].map((resource) => resource.close()));
}
