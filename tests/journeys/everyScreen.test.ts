import { findAccessibilityErrors } from './accessibility';
import { openWithSampleData, screenNames, tabNames } from './allScreens';
import { signIn, startServerAndOpenApp, waitForSync, waitUntil } from './browser';

test('every screen can be used by people who see little or nothing, and has a way back', async () => {
  const visit = await startServerAndOpenApp({ viewport: { width: 360, height: 640 } });
  const { page } = visit;
  const visible = (role: 'button' | 'progressbar', name?: RegExp) =>
    page.getByRole(role, { name }).filter({ visible: true });
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await signIn(visit);
  await waitForSync(visit);

  const found: Record<string, string[]> = {};
  for (const name of screenNames) {
    const before = page.url();
    await openWithSampleData(visit, name);
    if (name !== 'Dashboard') await waitUntil(() => page.url() !== before);
    const way = visible('button', tabNames.has(name) ? /^Menu$/ : /^(Back|Close)$/).first();
    await way.waitFor();
    await waitUntil(async () => (await visible('progressbar').count()) === 0);
    const all = await findAccessibilityErrors(page);
    if (all.length > 0) found[name] = all;

    if (tabNames.has(name)) continue;
    await way.click();
    await waitUntil(() => page.url() === before);
  }
  expect(found).toEqual({});
});
