import type { Locator, Page } from 'playwright-core';

/** What lies outside the window, or under something else, can't be pressed. */
const isInReach = (target: Locator) =>
  target.evaluate((element) => {
    const { left, top, width, height } = element.getBoundingClientRect();
    const hit = document.elementFromPoint(left + width / 2, top + height / 2);
    return element.contains(hit);
  });

export type Thumb = ReturnType<typeof thumbOn>;

/**
 * One thumb on a phone: it presses only what is in sight, swipes for what doesn't come there within its
 * `patience`, and counts both.
 */
export function thumbOn(page: Page, patience = 700) {
  const { width = 0, height = 0 } = page.viewportSize() ?? {};
  let taps = 0;
  let swipes = 0;

  async function comes(target: Locator) {
    const end = Date.now() + patience;
    while (!(await target.isVisible()) || !(await isInReach(target))) {
      if (Date.now() > end) return false;
      await page.waitForTimeout(50);
    }
    return true;
  }

  async function tap(target: Locator) {
    const wanted = target.filter({ visible: true }).first();
    const before = swipes;
    while (!(await comes(wanted))) {
      if (swipes - before > 9) throw new Error(`Out of reach: ${target}`);
      await page.mouse.move(width / 2, height / 2);
      await page.mouse.wheel(0, height / 2);
      swipes += 1;
    }
    const box = (await wanted.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
    await page.mouse.click(box.x + box.width / 2, box.y + box.height / 2);
    taps += 1;
  }

  return {
    taps: () => taps,
    swipes: () => swipes,
    tap,
    press: (name: string | RegExp) =>
      tap(page.getByRole('button', { name, exact: typeof name === 'string' })),
    async write(field: Locator, text: string) {
      await tap(field);
      await page.keyboard.type(text);
    },
  };
}
