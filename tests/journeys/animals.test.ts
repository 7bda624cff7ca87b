import { readFileSync } from 'node:fs';
import type { Page } from 'playwright-core';
import {
  signIn,
  startServerAndOpenApp,
  waitForCodeOfAllScreens,
  waitForSync,
  waitUntil,
} from './browser';
import { isTappable } from './tapCountingUser';
import { findVisible, pickFromList, press, typeText } from './userActions';

const selectRadio = (page: Page, name: string) => findVisible(page, 'radio', name).click();
const search = (page: Page, tag: string) =>
  page
    .getByPlaceholder(/^Search/)
    .filter({ visible: true })
    .fill(tag);

const buffer = readFileSync('assets/favicon.png');
const photos = ['left', 'right', 'front'].map((side) => ({
  name: `${side}.png`,
  mimeType: 'image/png',
  buffer,
}));

const SMALL = { width: 360, height: 640 };

test('an animal is found by three characters of its tag, and its timeline shows its weaning', async () => {
  const session = await startServerAndOpenApp({ viewport: SMALL });
  const { page, sql } = session;
  await signIn(session);
  await waitForSync(session);
  const [weaned] = await sql(
    `SELECT visualId, breed, movementDate FROM animal JOIN weaningActivity ON animalId = animal.sv_id
     WHERE NOT isDeleted AND animalStatusId = 1 LIMIT 1`,
  );
  const tag = String(weaned?.visualId);

  await page.getByRole('tab', { name: 'Cattle' }).click();
  const firstRow = page.getByRole('checkbox').first();
  const isFirstRowVisible = async () => ((await firstRow.boundingBox())?.y ?? 0) > 0;
  await waitUntil(isFirstRowVisible);
  await page.mouse.move(180, 400);
  await page.mouse.wheel(0, 1500);
  await waitUntil(async () => !(await isFirstRowVisible()));
  await search(page, '0');
  // After a search, the list scrolls to its first result, and the search field keeps the focus.
  await waitUntil(isFirstRowVisible);
  expect(await page.evaluate(() => document.activeElement?.tagName)).toBe('INPUT');
  await press(page, 'Clear');
  await page.keyboard.type(tag.slice(-3).toLowerCase());
  await press(page, new RegExp(`^${tag} `));
  await page.getByText(String(weaned?.breed)).first().waitFor();
  await page.getByRole('tab', { name: 'Timeline' }).click();
  const month = { month: 'long', year: 'numeric' } as const;
  const weaning = new Date(Number(weaned?.movementDate)).toLocaleDateString('en', month);
  await press(page, new RegExp(`^${weaning}`));
  await press(page, /Weaning/);
  await page.getByRole('dialog').getByText('Weaning Date').waitFor();
});

test('the animal list shows the same animals when the user returns to it', async () => {
  const session = await startServerAndOpenApp();
  const { page, sql } = session;
  await signIn(session);
  await waitForSync(session);
  await page.getByRole('tab', { name: 'Cattle' }).click();
  await waitForCodeOfAllScreens(session);
  const lastRow = page.getByRole('checkbox', { name: /^Select / }).last();
  for (let part = 0; part < 9; part++) await lastRow.scrollIntoViewIfNeeded();
  const label = (await lastRow.getAttribute('aria-label')) ?? '';
  const row = page.getByRole('checkbox', { name: label, exact: true });
  // The user opens the animal right after scrolling.
  await row.evaluate((checkbox) => checkbox.scrollIntoView({ block: 'center' }));
  await press(page, new RegExp(`^${label.replace('Select ', '')} `));
  await row.waitFor({ state: 'hidden' });
  await sql('UPDATE animal SET updated_at = 0 WHERE id = (SELECT max(id) FROM animal)');
  await page.goBack();
  await row.waitFor();
  expect((await row.boundingBox())?.y).toBeGreaterThan(0);
});

test('an animal is added with pictures despite failed uploads, then found, edited and deleted', async () => {
  const session = await startServerAndOpenApp({ viewport: SMALL });
  const { page, backend, sql } = session;
  const pressInDialog = (name: string) =>
    page.getByRole('dialog').getByRole('button', { name, exact: true }).click();
  await signIn(session);
  await waitForSync(session);
  const [existing] = await sql('SELECT visualId FROM animal WHERE NOT isDeleted LIMIT 1');

  await page.getByRole('tab', { name: 'Cattle' }).click();
  await press(page, 'Add Animal');
  await typeText(page, 'Ear Tag', String(existing?.visualId).toLowerCase());
  await press(page, 'Save');
  // The form scrolls to the first missing value, here a group of radio buttons.
  const missing = page.getByRole('radio', { name: 'Bull' });
  await waitUntil(() => missing.evaluate((pill) => pill === document.activeElement));
  await waitUntil(async () => ((await missing.boundingBox())?.y ?? 0) > 60);
  await selectRadio(page, 'Bull');
  await pickFromList(page, 'Breed', 'Angus');
  await pickFromList(page, 'Location', 'Creek Meadow');
  await press(page, 'Save');
  await page.getByRole('heading', { name: 'Duplicate Ear Tag' }).waitFor();
  await pressInDialog('Cancel');

  const path = '/common/upload-media';
  const rejection = { statusCode: 400, success: false, errors: ['The picture store is full'] };
  backend.faults([
    { path, times: 1, drop: 'answer' },
    { path, status: 400, body: rejection },
  ]);
  await typeText(page, 'Ear Tag', 'NEW1');
  await press(page, 'Tap to add more information');
  await press(page, 'Image Upload');
  const dialog = page.waitForEvent('filechooser');
  await press(page, 'Library');
  await (await dialog).setFiles(photos);
  await press(page, 'Save');
  // The server's error message appears twice: below the pictures, and as the result of saving the
  // animal.
  await page.getByText('The picture store is full').nth(1).waitFor();
  backend.faults([]);
  await press(page, 'Save');
  await page.getByRole('heading', { name: 'Animal Added Successfully' }).waitFor();
  await pressInDialog('Back to Cattle');

  await search(page, 'new1');
  await press(page, /NEW1/);
  await waitUntil(async () => (await page.getByRole('button', { name: /^Images/ }).count()) === 3);
  await press(page, 'Edit');
  await press(page, 'Tap to add more information');
  await typeText(page, 'Notes', 'limps');
  backend.faults([
    { path: '/animals/update', times: 1, delayMs: 1000, status: 400, body: rejection },
  ]);
  await press(page, 'Update');
  // Nothing can be changed while the animal is being saved, because the change would be lost.
  const notes = page.getByLabel('Notes');
  await waitUntil(async () => !(await isTappable(notes)));
  await page.getByText('The picture store is full').waitFor();
  await waitUntil(() => isTappable(notes));
  await press(page, 'Update');
  await page.getByText('Animal updated successfully').waitFor();

  await press(page, /^Filters/);
  await page.getByRole('checkbox', { name: 'Cow', exact: true }).click();
  await press(page, 'APPLY');
  await page.getByText('No Result Found').waitFor();
  await press(page, /^Filters/);
  await page.getByRole('checkbox', { name: 'Bull', exact: true }).click();
  await press(page, 'APPLY');
  await press(page, /NEW1/);
  await page.getByText('limps').waitFor();
  await press(page, 'Delete animal');
  await pressInDialog('Confirm');
  await page.getByText('Animal deleted successfully!').waitFor();
  await page.getByText('No Result Found').waitFor();
  expect(await sql("SELECT isDeleted FROM animal WHERE visualId = 'NEW1'")).toEqual([
    { isDeleted: 1 },
  ]);
});

test('a phone that is held sideways shows an animal above the buttons for selected animals', async () => {
  const session = await startServerAndOpenApp({ viewport: { width: 640, height: 360 } });
  const { page } = session;
  await signIn(session);
  await waitForSync(session);
  await findVisible(page, 'tab', 'Cattle').click();
  const checkbox = page
    .getByRole('checkbox', { name: /^Select / })
    .filter({ visible: true })
    .first();
  await checkbox.click();
  await findVisible(page, 'button', 'More Activities').waitFor();
  await waitUntil(() => isTappable(checkbox));

  await page.setViewportSize({ width: 932, height: 430 });
  await page.addInitScript(
    "new MutationObserver(() => { document.documentElement.style.fontSize = '200%'; }).observe(document, { childList: true })",
  );
  await page.reload();
  await findVisible(page, 'tab', 'Activities').click();
  await press(page, /^Breeding( New)?$/);
  await checkbox.click();
  await findVisible(page, 'button', 'Continue').waitFor();
  await waitUntil(() => isTappable(checkbox));
});
