import type { Page } from 'playwright-core';
import { waitUntil } from './browser';

// What people do on every screen. The screens below the one in front stay in the page, unseen.

export const findVisible = (page: Page, role: 'button' | 'radio' | 'tab', name: string | RegExp) =>
  page.getByRole(role, { name, exact: typeof name === 'string' }).filter({ visible: true });

export const press = (page: Page, name: string | RegExp) =>
  findVisible(page, 'button', name).click();

/** Key by key: a field may do something with each of them. What stood there gives way. */
export async function typeText(page: Page, label: string, text: string) {
  const field = page.getByLabel(label, { exact: true }).filter({ visible: true });
  // A sheet keeps the focus until it has left.
  await waitUntil(async () => {
    await field.selectText();
    return field.evaluate((input) => input === document.activeElement);
  });
  await field.pressSequentially(text);
}

/** Opens a field and chooses from its list. */
export async function pickFromList(page: Page, field: string, ...names: string[]) {
  await press(page, new RegExp(`^${field}, `));
  const list = page.getByRole('dialog');
  for (const name of names) await list.getByLabel(name, { exact: true }).click();
  const done = list.getByRole('button', { name: /^OK/ });
  if (await done.isVisible()) await done.click();
  await list.waitFor({ state: 'detached' });
}

/** Ticks animals in the herd list that is open. */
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

/** Chooses the activity first, then the animals for it. */
export async function startActivity(page: Page, activity: string, ...tags: string[]) {
  await findVisible(page, 'tab', 'Activities').click();
  await press(page, new RegExp(`^${activity}( New)?$`));
  await selectAnimals(page, ...tags);
  await press(page, 'Continue');
}
