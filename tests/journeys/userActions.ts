import type { Page } from 'playwright-core';

// Actions of a user that work on every screen. They use only visible elements, because the screens
// below the current one stay in the page.

export const findVisible = (page: Page, role: 'button' | 'radio' | 'tab', name: string | RegExp) =>
  page.getByRole(role, { name, exact: typeof name === 'string' }).filter({ visible: true });

/** Finds a visible heading, with or without the number of list entries after its text. */
export const findHeading = (page: Page, name: string) =>
  page
    .getByRole('heading', { name: new RegExp(`^${name}( \\(\\d+\\))?$`) })
    .filter({ visible: true });

export const press = (page: Page, name: string | RegExp) =>
  findVisible(page, 'button', name).click();

/** Replaces the text of a field key by key, so that the field handles each key press. */
export async function typeText(page: Page, label: string, text: string) {
  const field = page.getByLabel(label, { exact: true }).filter({ visible: true });
  await field.selectText();
  await field.pressSequentially(text);
}

/** Opens a field's list, selects options and waits until the list has closed. */
export async function pickFromList(page: Page, field: string, ...names: string[]) {
  await press(page, new RegExp(`^${field}, `));
  const list = page.getByRole('dialog');
  for (const name of names) await list.getByLabel(name, { exact: true }).click();
  const done = list.getByRole('button', { name: /^OK/ });
  if (await done.isVisible()) await done.click();
  await list.waitFor({ state: 'detached' });
}

/** Selects animals by their ear tags in the open animal list. */
export async function selectAnimals(page: Page, ...tags: string[]) {
  const search = page.getByPlaceholder(/^Search/).filter({ visible: true });
  for (const tag of tags) {
    await search.fill(tag);
    await page
      .getByRole('checkbox', { name: `Select ${tag}`, exact: true })
      .filter({ visible: true })
      .click();
  }
}

/** Opens an activity's form from the Activities tab and selects the animals for it. */
export async function openFormWithAnimals(page: Page, activity: string, ...tags: string[]) {
  await findVisible(page, 'tab', 'Activities').click();
  await press(page, new RegExp(`^${activity}( New)?$`));
  await selectAnimals(page, ...tags);
  await press(page, 'Continue');
}
