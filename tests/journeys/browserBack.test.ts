import { setTimeout as wait } from 'node:timers/promises';
import {
  type BrowserSession,
  signIn,
  startServerAndOpenApp,
  waitForSync,
  waitUntil,
} from './browser';
import { findHeading, findVisible, press } from './userActions';

const SMALL_PHONE = { width: 360, height: 640 };

/** Returns the position in the browser's history. */
const historyIndex = ({ page }: BrowserSession) =>
  page.evaluate(
    () =>
      (globalThis as never as { navigation: { currentEntry: { index: number } } }).navigation
        .currentEntry.index,
  );

async function signInAndSync() {
  const session = await startServerAndOpenApp({ viewport: SMALL_PHONE });
  await signIn(session);
  await waitForSync(session);
  return session;
}

test('the browser’s back button closes an open sheet first, and every history entry has an effect', async () => {
  const session = await signInAndSync();
  const { page } = session;
  const sheet = page.getByRole('dialog');
  const waitForSheetToClose = () => sheet.waitFor({ state: 'detached' });
  const waitForHistoryIndex = (at: number) =>
    waitUntil(async () => (await historyIndex(session)) === at);
  const openFilters = async () => {
    await press(page, /^Filters/);
    await sheet.waitFor();
  };
  const home = await historyIndex(session);
  await press(page, 'Menu');
  await press(page, 'Cattle');
  await findHeading(page, 'Cattle').waitFor();
  await waitForHistoryIndex(home + 1);
  await page.goBack();
  await findHeading(page, 'Green Valley Dairy').waitFor();

  await findVisible(page, 'tab', 'Cattle').click();
  await findHeading(page, 'Cattle').waitFor();

  await openFilters();
  await waitForHistoryIndex(home + 2);
  await page.goBack();
  await waitForSheetToClose();
  await findHeading(page, 'Cattle').waitFor();
  await page.goForward();
  await waitForHistoryIndex(home + 1);
  expect(await sheet.count()).toBe(0);

  // Closes the sheet with its button and goes back immediately.
  await openFilters();
  await press(page, 'Close');
  await waitForSheetToClose();
  await page.goBack();
  await findHeading(page, 'Green Valley Dairy').waitFor();
  await waitForHistoryIndex(home);

  // Goes back two entries at once, past the sheet and its screen, as with a long press on the back
  // button.
  await page.goForward();
  await openFilters();
  await waitForHistoryIndex(home + 2);
  await page.evaluate(() => History.prototype.go.call(history, -2));
  await findHeading(page, 'Green Valley Dairy').waitFor();
  await waitForHistoryIndex(home);

  // A screen that was opened from a sheet replaces the sheet's history entry.
  const alertLabel = await findVisible(page, 'button', /^Perform: /)
    .first()
    .getAttribute('aria-label');
  const tag = alertLabel?.match(/\w\d{3}/)?.[0] ?? '';
  await findVisible(page, 'tab', 'Cattle').click();
  await page.getByPlaceholder(/^Search/).fill(tag);
  await press(page, new RegExp(`^${tag}`));
  await findHeading(page, tag).waitFor();
  await press(page, 'View');
  await sheet
    .getByRole('button', { name: new RegExp(`^Perform: ${tag}`) })
    .first()
    .click();
  await page.getByRole('button', { name: 'Perform Activity' }).waitFor();
  await waitForHistoryIndex(home + 3);
  await page.goBack();
  await sheet.getByText('You have unsaved data').waitFor();
  await press(page, 'Confirm');
  await findHeading(page, 'Green Valley Dairy').waitFor();
  await waitForHistoryIndex(home);

  // A reload closes the sheet and removes its history entry.
  await findVisible(page, 'tab', 'Cattle').click();
  await openFilters();
  await waitForHistoryIndex(home + 2);
  await page.reload();
  await findHeading(page, 'Green Valley Dairy').waitFor();
  await waitForHistoryIndex(home + 1);

  // A sheet that opens while the page reloads must not leave an entry in the browser's history.
  await findVisible(page, 'tab', 'Cattle').click();
  await findVisible(page, 'button', /^Filters/).evaluate((button) =>
    window.addEventListener('beforeunload', () =>
      setTimeout(() => (button as HTMLElement).click()),
    ),
  );
  const indexBefore = await historyIndex(session);
  await page.route(page.url(), async (route) => {
    await wait(1000);
    await route.continue();
  });
  await page.reload();
  await findHeading(page, 'Green Valley Dairy').waitFor();
  await waitForHistoryIndex(indexBefore);
});

test('the browser’s back button asks before selected animals are lost', async () => {
  const { page } = await signInAndSync();
  const question = page.getByText('You have unsaved data');
  await findVisible(page, 'tab', 'Activities').click();
  await press(page, 'Sale');
  const firstAnimal = page.getByRole('checkbox', { name: /^Select / }).first();
  await firstAnimal.waitFor();
  await page.goBack();
  await findHeading(page, 'Activities').waitFor();

  await press(page, 'Sale');
  await firstAnimal.click();
  await page.goBack();
  await question.waitFor();
  await page.goBack();
  await question.waitFor({ state: 'detached' });
  await page.getByText('1 Animal Selected').waitFor();
  await page.goBack();
  await press(page, 'Confirm');
  await findHeading(page, 'Activities').waitFor();
});

test('closing a sheet with typed text asks first', async () => {
  const session = await signInAndSync();
  const { page } = session;
  const question = page.getByText('You have unsaved data');
  const name = page.getByRole('dialog').getByLabel('Group Name');
  await press(page, 'Menu');
  await press(page, 'Groups');
  await press(page, 'Add New Group');
  await name.pressSequentially('Night');

  const dialogTypes: string[] = [];
  page.on('dialog', (dialog) => {
    dialogTypes.push(dialog.type());
    void dialog.dismiss();
  });
  await page.evaluate(() => void setTimeout(() => location.reload()));
  await waitUntil(() => dialogTypes.length > 0);
  expect(dialogTypes).toEqual(['beforeunload']);

  await page.goBack();
  await question.waitFor();
  // The browser's back button closes only the dialog with the question. The form behind the dialog
  // stays open.
  await page.goBack();
  await question.waitFor({ state: 'detached' });
  expect(await name.inputValue()).toBe('Night');

  await page.mouse.click(180, 20);
  await question.waitFor();
  await press(page, 'Confirm');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await findHeading(page, 'Groups').waitFor();
  await page.evaluate(() => void setTimeout(() => location.reload()));
  await findHeading(page, 'Green Valley Dairy').waitFor();
  expect(dialogTypes).toHaveLength(1);
});

test('the Tab key reaches only visible elements', async () => {
  const session = await signInAndSync();
  const { page } = session;
  const focusedElement = () =>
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
  expect(await focusedElement()).toBe('button Menu');

  // Arrow keys move within a group of radio buttons, and Tab leaves the group.
  await page.keyboard.press('Tab');
  await page.keyboard.press('ArrowRight');
  await page.keyboard.press('Space');
  const category = findVisible(page, 'radio', 'Animal Health & Treatment');
  await waitUntil(async () => (await category.getAttribute('aria-checked')) === 'true');
  await page.keyboard.press('Tab');
  expect(await focusedElement()).toMatch(/^button/);

  // The app clears the search text of a tab when the user opens another tab.
  await findVisible(page, 'tab', 'Cattle').click();
  expect(await search.inputValue()).toBe('');
});

test('hidden elements next to the screen don’t make the page wider than the phone', async () => {
  const { page } = await signInAndSync();
  await press(page, 'Menu');
  await press(page, 'Sign Out');
  const confirm = await findVisible(page, 'button', 'Confirm').boundingBox();
  expect(Number(confirm?.x) + Number(confirm?.width)).toBeLessThanOrEqual(SMALL_PHONE.width);
});
