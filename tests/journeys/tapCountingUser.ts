import type { Locator, Page } from 'playwright-core';

/**
 * Returns whether the element's center is inside the viewport and not covered by another element.
 */
export const isTappable = (target: Locator) =>
  target.evaluate((element) => {
    const { left, top, width, height } = element.getBoundingClientRect();
    const hit = document.elementFromPoint(left + width / 2, top + height / 2);
    return element.contains(hit);
  });

export type TapCountingUser = ReturnType<typeof tapCountingUser>;

/** Time to wait for an element before scrolling to it. */
const APPEAR_TIMEOUT_MS = 700;

/**
 * Simulates one thumb on a phone: taps only visible elements, scrolls to all others and counts the
 * taps.
 */
export function tapCountingUser(page: Page) {
  const { width = 0, height = 0 } = page.viewportSize() ?? {};
  let taps = 0;

  async function becomesTappable(target: Locator) {
    const end = Date.now() + APPEAR_TIMEOUT_MS;
    while (!(await target.isVisible()) || !(await isTappable(target))) {
      if (Date.now() > end) return false;
      await page.waitForTimeout(50);
    }
    return true;
  }

  async function tap(target: Locator) {
    const element = target.filter({ visible: true }).first();
    for (let swipes = 0; !(await becomesTappable(element)); swipes += 1) {
      if (swipes > 9) throw new Error(`Can't scroll to ${target}`);
      await page.mouse.move(width / 2, height / 2);
      await page.mouse.wheel(0, height / 2);
    }
    const box = (await element.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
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
