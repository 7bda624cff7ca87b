import { findAccessibilityErrors } from './accessibility';
import { everyScreen, openWithSamples, tabs } from './allScreens';
import { openRanch, signIn, synced, until } from './browser';

test('every screen can be used by people who see little or nothing, and has a way back', async () => {
  const visit = await openRanch({ viewport: { width: 360, height: 640 } });
  const { page } = visit;
  const visible = (role: 'button' | 'progressbar', name?: RegExp) =>
    page.getByRole(role, { name }).filter({ visible: true });
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await signIn(visit);
  await synced(visit);

  const found: Record<string, string[]> = {};
  for (const name of everyScreen) {
    const before = page.url();
    await openWithSamples(visit, name);
    if (name !== 'Dashboard') await until(() => page.url() !== before);
    const way = visible('button', tabs.has(name) ? /^Menu$/ : /^(Back|Close)$/).first();
    await way.waitFor();
    await until(async () => (await visible('progressbar').count()) === 0);
    const all = await findAccessibilityErrors(page);
    if (all.length > 0) found[name] = all;

    if (tabs.has(name)) continue;
    await way.click();
    await until(() => page.url() === before);
  }
  expect(found).toEqual({});
});
