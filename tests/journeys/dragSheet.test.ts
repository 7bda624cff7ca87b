import { signIn, startServerAndOpenApp, waitForSync, waitUntil } from './browser';
import { findVisible, press } from './userActions';

test('a sheet closes when it is dragged down with a mouse, and moves back if a touch is cancelled', async () => {
  const session = await startServerAndOpenApp({ viewport: { width: 900, height: 800 } });
  const { page } = session;
  await signIn(session);
  await waitForSync(session);
  await findVisible(page, 'tab', 'Cattle').click();
  await press(page, /^Filters/);
  const sheet = page.getByRole('dialog', { name: 'Filters' });
  const title = sheet.getByRole('heading', { name: 'Filters' });
  const readTop = async () => Math.round((await title.boundingBox())?.y ?? 0);
  // `hover` waits until the sheet has stopped moving.
  await title.hover();
  const top = await readTop();
  const bar = { x: 450, y: top - 20 };

  // A phone cancels a touch, for example when a call comes in.
  const devTools = await page.context().newCDPSession(page);
  const touch = (
    type: 'touchStart' | 'touchMove' | 'touchCancel',
    ...touchPoints: (typeof bar)[]
  ) => devTools.send('Input.dispatchTouchEvent', { type, touchPoints });
  await touch('touchStart', bar);
  await touch('touchMove', { x: bar.x, y: bar.y + 200 });
  expect(await readTop()).toBeGreaterThan(top + 100);
  await touch('touchCancel');
  await waitUntil(async () => (await readTop()) === top);

  await page.mouse.move(bar.x, bar.y);
  await page.mouse.down();
  await page.mouse.move(bar.x, bar.y + 200, { steps: 5 });
  await page.mouse.up();
  await sheet.waitFor({ state: 'detached' });
});
