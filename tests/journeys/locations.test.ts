import type { Page } from 'playwright-core';
import { signIn, startServerAndOpenApp, waitForSync, waitUntil } from './browser';

const EDITOR = 'Add your location to the map';

async function waitForMap(page: Page) {
  const map = page.getByRole('region', { name: EDITOR });
  await map.scrollIntoViewIfNeeded();
  await map.and(page.locator('[aria-busy=false]')).waitFor();
  return map;
}

/**
 * Taps the four corners of a square around the center of the map. `distance` is half its side in
 * pixels.
 */
async function tapCorners(page: Page, distance: number) {
  const map = await waitForMap(page);
  const { width, height } = (await map.boundingBox()) ?? { width: 0, height: 0 };
  for (const [east, south] of [
    [-distance, -distance],
    [distance, -distance],
    [distance, distance],
    [-distance, distance],
  ] as const) {
    await map.click({ position: { x: width / 2 + east, y: height / 2 + south } });
  }
}

test('a location is drawn, added, renamed and deleted; a location with animals can’t be deleted', async () => {
  const session = await startServerAndOpenApp();
  const { page, backend } = session;
  const press = (name: string) =>
    page.getByRole('button', { name, exact: true }).filter({ visible: true }).click();
  const stored = async (name: string) =>
    (await session.sql('SELECT acres, polygon, isDeleted FROM pasturess WHERE name = ?', name))[0];
  await signIn(session);
  await waitForSync(session);
  await press('Menu');
  await press('Locations');

  await press('Add Location');
  await page.getByLabel('Location Name').fill('Creek Bottom');
  await press('Draw Location');
  // A double tap on the map zooms in, and must not add a corner to the pasture.
  await (await waitForMap(page)).dblclick();
  await waitForMap(page);
  expect(await page.getByRole('button', { name: 'Undo' }).isDisabled()).toBe(true);
  await page.getByPlaceholder('Search on Map').fill('Viroqua');
  const place = page.getByRole('button', { name: 'Viroqua, Wisconsin, United States' });
  // Otherwise, Android passes the tap to the map as well, which adds a corner to the outline.
  const isInsideParent = await place.evaluate(({ parentElement: list }) => {
    const bottomOf = (element?: Element | null) => element?.getBoundingClientRect().bottom ?? 0;
    return bottomOf(list) <= bottomOf(list?.parentElement);
  });
  expect(isInsideParent).toBe(true);
  await place.click();
  await tapCorners(page, 50);
  await press('OK');
  // At this zoom level and latitude, 100 pixels are 346 metres. The area is in acres.
  const area = Number(await page.getByLabel('Area').inputValue());
  expect(Math.abs(area / 29.6 - 1)).toBeLessThan(0.005);
  await press('Add');
  await press('Back to locations');
  await page.getByRole('button', { name: /Creek Bottom/ }).click();
  expect(JSON.parse(String((await stored('Creek Bottom'))?.polygon))).toHaveLength(5);

  await press('Edit');
  await page.getByLabel('Location Name').fill('Creek Top');
  await press('Update');
  await page.getByText('Location updated successfully').waitFor();
  await page.getByRole('button', { name: /Creek Top/ }).click();
  await press('Delete Location');
  await press('Confirm');
  await page.getByText('Location deleted successfully').waitFor();
  await waitUntil(async () => (await stored('Creek Top'))?.isDeleted === 1);

  const deletions = () =>
    backend.requests().filter(({ path }) => path === '/common/pastures/remove').length;
  await page.getByRole('button', { name: /Home Paddock/ }).click();
  await press('Delete Location');
  await press('Confirm');
  await page.getByText(/there are \d+ animal\(s\) in the location/).waitFor();
  expect(deletions()).toBe(1);
});
