import { signIn, startServerAndOpenApp, waitForSync, waitUntil } from './browser';
import { findAccessibilityErrors } from './findAccessibilityErrors';
import { openScreenWithSampleData, screenNames, tabNames } from './openScreenWithSampleData';

test('every screen has no accessibility errors and has a working back or close button', async () => {
  const session = await startServerAndOpenApp({ viewport: { width: 360, height: 640 } });
  const { page } = session;
  const visible = (role: 'button' | 'progressbar', name?: RegExp) =>
    page.getByRole(role, { name }).filter({ visible: true });
  await signIn(session);
  await waitForSync(session);

  const errorsByScreen: Record<string, string[]> = {};
  for (const name of screenNames) {
    const urlBefore = page.url();
    await openScreenWithSampleData(session, name);
    if (name !== 'Dashboard') await waitUntil(() => page.url() !== urlBefore);
    const exitButton = visible('button', tabNames.has(name) ? /^Menu$/ : /^(Back|Close)$/).first();
    await exitButton.waitFor();
    await waitUntil(async () => (await visible('progressbar').count()) === 0);
    const errors = await findAccessibilityErrors(page);
    if (errors.length > 0) errorsByScreen[name] = errors;

    if (tabNames.has(name)) continue;
    await exitButton.click();
    await waitUntil(() => page.url() === urlBefore);
  }
  expect(errorsByScreen).toEqual({});
});
