import { setTimeout as wait } from 'node:timers/promises';
import {
  type BrowserSession,
  signIn,
  startServerAndOpenApp,
  waitForSync,
  waitUntil,
} from './browser';
import { findVisible, press } from './userActions';

const PHONE = { width: 360, height: 640 };

const heading = ({ page }: BrowserSession, name: string) =>
  page
    .getByRole('heading', { name: new RegExp(`^${name}( \\(\\d+\\))?$`) })
    .filter({ visible: true });

/** How many steps "back" there are in the browser. */
const steps = ({ page }: BrowserSession) =>
  page.evaluate(
    () =>
      (globalThis as never as { navigation: { currentEntry: { index: number } } }).navigation
        .currentEntry.index,
  );

async function enter() {
  const visit = await startServerAndOpenApp({ viewport: PHONE });
  await signIn(visit);
  await waitForSync(visit);
  return visit;
}

test('the browser’s back closes what lies over a screen first, and no step of it is dead', async () => {
  const visit = await enter();
  const { page } = visit;
  const sheet = page.getByRole('dialog');
  const gone = () => sheet.waitFor({ state: 'detached' });
  const stands = (at: number) => waitUntil(async () => (await steps(visit)) === at);
  const filter = async () => {
    await press(page, /^Filters/);
    await sheet.waitFor();
  };
  const home = await steps(visit);
  await findVisible(page, 'tab', 'Cattle').click();
  await heading(visit, 'Cattle').waitFor();

  await filter();
  await stands(home + 2);
  await page.goBack();
  await gone();
  await heading(visit, 'Cattle').waitFor();
  await page.goForward();
  await stands(home + 1);
  expect(await sheet.count()).toBe(0);

  // Closed by its own button, and left at once.
  await filter();
  await press(page, 'Close');
  await gone();
  await page.goBack();
  await heading(visit, 'Green Valley Dairy').waitFor();
  await stands(home);

  // Two steps at once, as by a long press: past the sheet and its screen.
  await page.goForward();
  await filter();
  await stands(home + 2);
  await page.evaluate(() => History.prototype.go.call(history, -2));
  await heading(visit, 'Green Valley Dairy').waitFor();
  await stands(home);

  // What a sheet leads to takes its place.
  const asked = await findVisible(page, 'button', /^Perform: /)
    .first()
    .getAttribute('aria-label');
  const tag = asked?.match(/\w\d{3}/)?.[0] ?? '';
  await findVisible(page, 'tab', 'Cattle').click();
  await page.getByPlaceholder(/^Search/).fill(tag);
  await press(page, new RegExp(`^${tag}`));
  await heading(visit, tag).waitFor();
  await press(page, 'View');
  await sheet
    .getByRole('button', { name: new RegExp(`^Perform: ${tag}`) })
    .first()
    .click();
  await page.getByRole('button', { name: 'Perform Activity' }).waitFor();
  await stands(home + 3);
  await page.goBack();
  await sheet.getByText('You have unsaved data').waitFor();
  await press(page, 'Confirm');
  await heading(visit, 'Green Valley Dairy').waitFor();
  await stands(home);

  // A reload closes it, and leaves no trace.
  await findVisible(page, 'tab', 'Cattle').click();
  await filter();
  await stands(home + 2);
  await page.reload();
  await heading(visit, 'Green Valley Dairy').waitFor();
  await stands(home + 1);

  // Nor does one that opens while the page is still being fetched.
  await findVisible(page, 'tab', 'Cattle').click();
  await findVisible(page, 'button', /^Filters/).evaluate((button) =>
    window.addEventListener('beforeunload', () =>
      setTimeout(() => (button as HTMLElement).click()),
    ),
  );
  const there = await steps(visit);
  await page.route(page.url(), async (route) => {
    await wait(1000);
    await route.continue();
  });
  await page.reload();
  await heading(visit, 'Green Valley Dairy').waitFor();
  await stands(there);
});

test('nothing that is typed goes without a question', async () => {
  const visit = await enter();
  const { page } = visit;
  const question = page.getByText('You have unsaved data');
  const name = page.getByRole('dialog').getByLabel('Group Name');
  await press(page, 'Menu');
  await press(page, 'Groups');
  await press(page, 'Add New Group');
  await name.pressSequentially('Night');

  const asked: string[] = [];
  page.on('dialog', (dialog) => {
    asked.push(dialog.type());
    void dialog.dismiss();
  });
  await page.evaluate(() => void setTimeout(() => location.reload()));
  await waitUntil(() => asked.length > 0);
  expect(asked).toEqual(['beforeunload']);

  await page.goBack();
  await question.waitFor();
  // The question is what "back" closes next.
  await page.goBack();
  await question.waitFor({ state: 'detached' });
  expect(await name.inputValue()).toBe('Night');

  await page.mouse.click(180, 20);
  await question.waitFor();
  await press(page, 'Confirm');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await heading(visit, 'Groups').waitFor();
  await page.evaluate(() => void setTimeout(() => location.reload()));
  await heading(visit, 'Green Valley Dairy').waitFor();
  expect(asked).toHaveLength(1);
});

test('by keyboard, only what is in sight is found', async () => {
  const visit = await enter();
  const { page } = visit;
  const focused = () =>
    page.evaluate(() => {
      const { activeElement: element } = document;
      return [element?.getAttribute('role'), element?.getAttribute('aria-label')].join(' ');
    });
  const search = page.getByPlaceholder(/^Search/).filter({ visible: true });
  await findVisible(page, 'tab', 'Cattle').click();
  await search.fill('P0');
  await findVisible(page, 'tab', 'Activities').click();
  await findVisible(page, 'button', 'Castration').waitFor();
  await page.keyboard.press('Tab');
  expect(await focused()).toBe('button Menu');

  // Arrows lead through a group, and Tab out of it.
  await page.keyboard.press('Tab');
  await page.keyboard.press('ArrowRight');
  await page.keyboard.press('Space');
  const category = findVisible(page, 'radio', 'Animal Health & Treatment');
  await waitUntil(async () => (await category.getAttribute('aria-checked')) === 'true');
  await page.keyboard.press('Tab');
  expect(await focused()).toMatch(/^button/);

  // A tab that was left begins anew.
  await findVisible(page, 'tab', 'Cattle').click();
  expect(await search.inputValue()).toBe('');
});

test('the page is no wider than the phone, whatever waits beside it', async () => {
  const { page } = await enter();
  await press(page, 'Menu');
  await press(page, 'Sign Out');
  const confirm = await findVisible(page, 'button', 'Confirm').boundingBox();
  expect(Number(confirm?.x) + Number(confirm?.width)).toBeLessThanOrEqual(PHONE.width);
});
