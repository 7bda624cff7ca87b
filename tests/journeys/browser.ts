import { type Browser, type BrowserContext, chromium, type Page } from 'playwright-core';
import { type Backend, type BackendOptions, startBackend } from '../../backend/server';
import { getChromiumPath } from '../../scripts/chromiumPath';
import { WEB_ROOT } from '../../scripts/webBuild';
import { waitUntil } from '../helpers/waitUntilAndWaitForSync';

export { waitForSync, waitUntil } from '../helpers/waitUntilAndWaitForSync';

const PHONE_VIEWPORT = { width: 390, height: 844 };

let browser: Browser | undefined;
const contexts: BrowserContext[] = [];
const backends: Backend[] = [];

export interface BrowserSession {
  page: Page;
  backend: Backend;
  /** Runs a query in the app's database and returns the rows. */
  sql(text: string, ...values: (string | number | null)[]): Promise<Record<string, unknown>[]>;
}

interface BrowserOptions {
  viewport?: { width: number; height: number };
  path?: string;
  /** The browser's locale, which sets the number format. */
  locale?: string;
  /**
   * True if the app shows its animations. By default it shows none, because on a busy machine a click
   * can miss a control that is still moving.
   */
  animated?: boolean;
}

/**
 * Starts a server and opens the built app in a new browser profile, by default with a phone's
 * viewport.
 */
export async function startServerAndOpenApp({
  viewport,
  path,
  locale,
  animated,
  ...options
}: BrowserOptions & BackendOptions = {}): Promise<BrowserSession> {
  const backend = await startBackend({ webRoot: WEB_ROOT, ...options });
  backends.push(backend);
  return openApp(backend, { viewport, path, locale, animated });
}

/** Opens the built app in a new browser profile, like another device that uses the same server. */
export async function openApp(
  backend: Backend,
  {
    viewport = PHONE_VIEWPORT,
    path = '/',
    locale = 'en-US',
    animated = false,
  }: BrowserOptions = {},
): Promise<BrowserSession> {
  browser ??= await chromium.launch({ executablePath: getChromiumPath() });
  const isMobile = viewport.width < 700;
  const reducedMotion = animated ? 'no-preference' : 'reduce';
  const context = await browser.newContext({ viewport, locale, isMobile, reducedMotion });
  contexts.push(context);
  const page = await context.newPage();
  await page.goto(backend.url + path);
  return {
    page,
    backend,
    sql: (text, ...values) =>
      page.evaluate(
        ([statement, parameters]) =>
          (
            globalThis as never as { ranch: { sql(...parameters: unknown[]): Promise<never[]> } }
          ).ranch.sql(statement, ...parameters),
        [text, values] as const,
      ),
  };
}

/** Skips the introduction and signs in with the form, by default as the owner of the demo ranch. */
export async function signIn(
  { page }: BrowserSession,
  password = 'demo-ranch-1',
  email = 'owner@example.com',
) {
  // The first screen can take long if several browsers start in parallel on a busy machine.
  await page.getByRole('button', { name: 'Skip' }).click({ timeout: 90_000 });
  await page.getByLabel('Email').fill(email);
  await page.getByLabel('Password', { exact: true }).fill(password);
  await page.getByRole('button', { name: 'Sign In', exact: true }).click();
}

/** Waits until the browser has loaded the code of all screens, so that the app works offline. */
export const waitForCodeOfAllScreens = ({ page }: BrowserSession) =>
  waitUntil(() =>
    page.evaluate(async () => {
      const scripts = () =>
        performance.getEntriesByType('resource').filter(({ name }) => name.endsWith('.js'));
      const countBefore = scripts().length;
      await new Promise((resolve) => setTimeout(resolve, 500));
      return (
        scripts().length === countBefore && scripts().some(({ name }) => /Breeding-/.test(name))
      );
    }),
  );

/** Prints the text of all open pages after a failed test. */
async function printPageTexts() {
  for (const page of contexts.flatMap((context) => context.pages())) {
    const text = await page.innerText('body', { timeout: 5000 }).catch(String);
    console.error(`${page.url()} shows:\n${text}`);
  }
}

afterEach(async () => {
  if ((globalThis as { hasFailed?: boolean }).hasFailed) await printPageTexts();
  for (const context of contexts.splice(0)) await context.close();
  for (const backend of backends.splice(0)) await backend.close();
});

afterAll(async () => {
  await browser?.close();
  browser = undefined;
});
