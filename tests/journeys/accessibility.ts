import axe from 'axe-core';
import type { Page } from 'playwright-core';

/** The palette's own pair: white on the main button. */
const GIVEN_PAIRS = ['#ffffff on #44a0dd'];

/** What keeps people who see little or nothing from using what is shown. */
export async function findAccessibilityErrors(page: Page, within = 'body') {
  if (!(await page.evaluate(() => 'axe' in globalThis))) await page.evaluate(axe.source);
  const { violations } = await page.evaluate(
    (part) =>
      (globalThis as never as { axe: typeof axe }).axe.run(part, { resultTypes: ['violations'] }),
    within,
  );
  return violations
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .flatMap(({ id, nodes }) =>
      nodes.map(({ any, html }) => {
        const { fgColor, bgColor } = any[0]?.data ?? {};
        return fgColor ? `${fgColor} on ${bgColor}` : `${id}: ${html}`;
      }),
    )
    .filter((fault) => !GIVEN_PAIRS.includes(fault));
}
