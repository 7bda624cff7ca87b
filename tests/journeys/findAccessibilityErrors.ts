import axe from 'axe-core';
import type { Page } from 'playwright-core';

/**
 * Color pairs that are not reported despite their low contrast. The design prescribes white text on
 * the blue main button.
 */
const ACCEPTED_COLOR_PAIRS = ['#ffffff on #44a0dd'];

/**
 * Returns the serious accessibility errors that axe finds in the part of the page that matches
 * `selector`.
 */
export async function findAccessibilityErrors(page: Page, selector = 'body') {
  if (!(await page.evaluate(() => 'axe' in globalThis))) await page.evaluate(axe.source);
  const { violations } = await page.evaluate(
    (context) =>
      (globalThis as never as { axe: typeof axe }).axe.run(context, {
        resultTypes: ['violations'],
      }),
    selector,
  );
  return violations
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .flatMap(({ id, nodes }) =>
      nodes.map(({ any, html }) => {
        const { fgColor, bgColor } = any[0]?.data ?? {};
        return fgColor ? `${fgColor} on ${bgColor}` : `${id}: ${html}`;
      }),
    )
    .filter((error) => !ACCEPTED_COLOR_PAIRS.includes(error));
}
