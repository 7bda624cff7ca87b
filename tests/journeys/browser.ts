import { type Browser, type BrowserContext, chromium, type Page } from 'playwright-core';
import { type Backend, type BackendOptions, startBackend } from '../../backend/server';
import { chromiumPath } from '../../scripts/chromium';
import { WEB_ROOT } from '../../scripts/webBuild';
import { waitUntil } from '../helpers/runningApp';

export { waitForSync, waitUntil } from '../helpers/runningApp';

const PHONE = { width: 390, height: 844 };

let browser: Browser | undefined;
const contexts: BrowserContext[] = [];
const backends: Backend[] = [];

export interface BrowserSession {
  page: Page;
  backend: Backend;
  /** Rows of the phone's database, from inside the page. */
  sql(text: string, ...values: (string | number | null)[]): Promise<Record<string, unknown>[]>;
}

interface Options extends BackendOptions {
  viewport?: { width: number; height: number };
  path?: string;
  /** The device's. */
  locale?: string;
}

/** Opens the built application at a phone's size, with a back end and a browser profile of its own. */
export async function startServerAndOpenApp({
  viewport = PHONE,
  path = '/',
  locale,
  ...options
}: Options = {}): Promise<BrowserSession> {
  const backend = await startBackend({ webRoot: WEB_ROOT, ...options });
  backends.push(backend);
  return openApp(backend, viewport, path, locale);
}

/** Opens it in a browser profile of its own: one more phone of the same ranch. */
export async function openApp(
  backend: Backend,
  viewport = PHONE,
  path = '/',
  locale = 'en-US',
): Promise<BrowserSession> {
  browser ??= await chromium.launch({ executablePath: chromiumPath() });
  const isMobile = viewport.width < 700;
  const context = await browser.newContext({ viewport, locale, isMobile });
  contexts.push(context);
  const page = await context.newPage();
  await page.goto(backend.url + path);
  return {
    page,
    backend,
    sql: (text, ...values) =>
      page.evaluate(
        ([statement, given]) =>
          (
            globalThis as never as { ranch: { sql(...all: unknown[]): Promise<never[]> } }
          ).ranch.sql(statement, ...given),
        [text, values] as const,
      ),
  };
}

/** Signs somebody of the demo ranch in, as a person would: the owner unless said. */
export async function signIn(
  { page }: BrowserSession,
  password = 'demo-ranch-1',
  email = 'owner@example.com',
) {
  // On a busy machine several browsers start at once.
  await page.getByRole('button', { name: 'Skip' }).click({ timeout: 90_000 });
  await page.getByLabel('Email').fill(email);
  await page.getByLabel('Password', { exact: true }).fill(password);
  await page.getByRole('button', { name: 'Sign In', exact: true }).click();
}

/** Waits until the browser has fetched every screen: from then on it works without a connection. */
export const waitForAllScreens = ({ page }: BrowserSession) =>
  waitUntil(() =>
    page.evaluate(async () => {
      const scripts = () =>
        performance.getEntriesByType('resource').filter(({ name }) => name.endsWith('.js'));
      const before = scripts().length;
      await new Promise((resolve) => setTimeout(resolve, 500));
      return scripts().length === before && scripts().some(({ name }) => /Breeding-/.test(name));
    }),
  );

/** What somebody who looks into a failed journey asks first. */
async function tellWhatIsSeen() {
  for (const page of contexts.flatMap((context) => context.pages())) {
    const text = await page.innerText('body', { timeout: 5000 }).catch(String);
    console.error(`${page.url()} shows:\n${text}`);
  }
}

afterEach(async () => {
  if ((globalThis as { hasFailed?: boolean }).hasFailed) await tellWhatIsSeen();
  for (const context of contexts.splice(0)) await context.close();
  for (const backend of backends.splice(0)) await backend.close();
});

afterAll(async () => {
  await browser?.close();
  browser = undefined;
});
