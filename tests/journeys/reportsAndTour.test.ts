import { readFileSync } from 'node:fs';
import { type BrowserSession, signIn, startServerAndOpenApp, waitForSync } from './browser';

const buttonFinder =
  ({ page }: BrowserSession) =>
  (name: string | RegExp) =>
    page.getByRole('button', { name }).filter({ visible: true });

test('a report downloads as a spreadsheet and as a PDF, which can be generated again after an error', async () => {
  const session = await startServerAndOpenApp();
  const { page } = session;
  const button = buttonFinder(session);
  await signIn(session);
  await waitForSync(session);
  await button('Menu').click();
  await button('Reports').click();
  await button(/Dead/).click();

  const download = async (name: string) => {
    const [file] = await Promise.all([page.waitForEvent('download'), button(name).click()]);
    return [
      file.suggestedFilename(),
      readFileSync(await file.path())
        .subarray(0, 4)
        .toString(),
    ];
  };
  expect(await download('Download Excel Report')).toEqual([
    'Dead Animals Report.xlsx',
    'PK\u0003\u0004',
  ]);
  await button('Generate PDF Report').click();
  // After a failed download, the PDF can be generated again.
  await page.route('**/media/**', (route) => route.fulfill({ status: 403 }), { times: 1 });
  await button('Download PDF').click();
  await page.getByText('Error downloading file').waitFor();
  await button('Generate PDF Report').click();
  expect(await download('Download PDF')).toEqual(['Dead Animals Report.pdf', '%PDF']);
  await page.getByText('Reports downloaded successfully').waitFor();
  await button('Generate PDF Report').waitFor();
});

test('the tour for new users fits on a small phone with 200 % font size', async () => {
  const [width, height] = [360, 640];
  const session = await startServerAndOpenApp({ viewport: { width, height } });
  const { page } = session;
  const button = buttonFinder(session);
  await signIn(session);
  await waitForSync(session);
  await page.addInitScript(
    "new MutationObserver(() => { document.documentElement.style.fontSize = '200%'; }).observe(document, { childList: true })",
  );
  await page.reload();
  await button('Menu').waitFor({ timeout: 60_000 });

  const startTour = () =>
    page.evaluate(() => {
      const { ranch } = globalThis as never as {
        ranch: { store: { dispatch(action: object): void } };
      };
      ranch.store.dispatch({ type: 'USER_FIRST_LOGIN', payload: { data: true } });
    });
  await startTour();
  for (let step = 1; step <= 8; step += 1) {
    await page.getByText(`Step ${step}/8`).waitFor();
    const bubble = await page.getByRole('dialog').last().boundingBox();
    expect(bubble?.y).toBeGreaterThanOrEqual(0);
    expect((bubble?.y ?? 0) + (bubble?.height ?? height)).toBeLessThanOrEqual(height);
    await button(step < 8 ? 'Next' : 'Finish').click();
  }
  await button('Menu').waitFor();
  await startTour();
  await button('Skip').click();
  await page.getByText('Step 1/8').waitFor({ state: 'detached' });

  await page.getByRole('tab', { name: 'Cattle' }).click();
  await page.getByRole('searchbox').fill('nobody');
  const message = await page.getByText(/^Please try again/).boundingBox();
  const add = await button('Add Animal').boundingBox();
  expect((message?.y ?? height) + (message?.height ?? 0)).toBeLessThanOrEqual(add?.y ?? 0);
});
