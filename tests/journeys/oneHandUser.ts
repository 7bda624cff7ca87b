import type { Locator, Page } from 'playwright-core';

/** What lies outside the window, or under something else, can't be pressed. */
const isInReach = (target: Locator) =>
  target.evaluate((element) => {
    const { left, top, width, height } = element.getBoundingClientRect();
    const hit = document.elementFromPoint(left + width / 2, top + height / 2);
    return element.contains(hit);
  });

export type OneHandUser = ReturnType<typeof oneHandUser>;

/** How long a control may take to appear before the thumb swipes for it. */
const PATIENCE_MS = 700;

/** One thumb on a phone: it presses only what is in sight, swipes for the rest, and counts its taps. */
export function oneHandUser(page: Page) {
  const { width = 0, height = 0 } = page.viewportSize() ?? {};
  let taps = 0;

  async function comes(target: Locator) {
    const end = Date.now() + PATIENCE_MS;
    while (!(await target.isVisible()) || !(await isInReach(target))) {
      if (Date.now() > end) return false;
      await page.waitForTimeout(50);
    }
    return true;
  }

  async function tap(target: Locator) {
    const wanted = target.filter({ visible: true }).first();
    for (let swipes = 0; !(await comes(wanted)); swipes += 1) {
      if (swipes > 9) throw new Error(`Out of reach: ${target}`);
      await page.mouse.move(width / 2, height / 2);
      await page.mouse.wheel(0, height / 2);
    }
    const box = (await wanted.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
    await page.mouse.click(box.x + box.width / 2, box.y + box.height / 2);
    taps += 1;
  }

  return {
    taps: () => taps,
    tap,
    press: (name: string | RegExp) =>
      tap(page.getByRole('button', { name, exact: typeof name === 'string' })),
    async write(field: Locator, text: string) {
      await tap(field);
      await page.keyboard.type(text);
    },
  };
}
