import type { Page } from 'playwright-core';
import { until } from './browser';

// What people do on every screen. The screens below the one in front stay in the page, unseen.

export const visible = (page: Page, role: 'button' | 'radio' | 'tab', name: string | RegExp) =>
  page.getByRole(role, { name, exact: typeof name === 'string' }).filter({ visible: true });

export const press = (page: Page, name: string | RegExp) => visible(page, 'button', name).click();

/** Key by key: a field may do something with each of them. What stood there gives way. */
export async function type(page: Page, label: string, text: string) {
  const field = page.getByLabel(label, { exact: true }).filter({ visible: true });
  // A sheet keeps the focus until it has left.
  await until(async () => {
    await field.selectText();
    return field.evaluate((input) => input === document.activeElement);
  });
  await field.pressSequentially(text);
}

/** Opens a field and chooses from its list. */
export async function pick(page: Page, field: string, ...names: string[]) {
  await press(page, new RegExp(`^${field}, `));
  const list = page.getByRole('dialog');
  for (const name of names) await list.getByLabel(name, { exact: true }).click();
  const done = list.getByRole('button', { name: /^OK/ });
  if (await done.isVisible()) await done.click();
  await list.waitFor({ state: 'detached' });
}

/** Ticks animals in the herd list that is open. */
export async function choose(page: Page, ...tags: string[]) {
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
export async function begin(page: Page, activity: string, ...tags: string[]) {
  await visible(page, 'tab', 'Activities').click();
  await press(page, new RegExp(`^${activity}( New)?$`));
  await choose(page, ...tags);
  await press(page, 'Continue');
}
