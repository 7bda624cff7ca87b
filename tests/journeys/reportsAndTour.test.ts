import { readFileSync } from 'node:fs';
import { type BrowserSession, signIn, startServerAndOpenApp, waitForSync } from './browser';

const buttonOf =
  ({ page }: BrowserSession) =>
  (name: string | RegExp) =>
    page.getByRole('button', { name }).filter({ visible: true });

test('a report is had as a spreadsheet and as a PDF, also when its file was gone once', async () => {
  const visit = await startServerAndOpenApp();
  const { page } = visit;
  const button = buttonOf(visit);
  await signIn(visit);
  await waitForSync(visit);
  await button('Menu').click();
  await button('Reports').click();
  await button(/Dead/).click();

  const arrival = async (name: string) => {
    const [file] = await Promise.all([page.waitForEvent('download'), button(name).click()]);
    return [
      file.suggestedFilename(),
      readFileSync(await file.path())
        .subarray(0, 4)
        .toString(),
    ];
  };
  expect(await arrival('Download Excel Report')).toEqual([
    'Dead Animals Report.xlsx',
    'PK\u0003\u0004',
  ]);
  await button('Generate PDF Report').click();
  // The file is gone from where it lay: another one can be ordered.
  await page.route('**/media/**', (route) => route.fulfill({ status: 403 }), { times: 1 });
  await button('Download PDF').click();
  await page.getByText('Error downloading file').waitFor();
  await button('Generate PDF Report').click();
  expect(await arrival('Download PDF')).toEqual(['Dead Animals Report.pdf', '%PDF']);
  await button('Generate PDF Report').waitFor();
});

test('a newcomer is shown around once, also on a small phone with letters twice as large', async () => {
  const [width, height] = [360, 640];
  const visit = await startServerAndOpenApp({ viewport: { width, height } });
  const { page } = visit;
  const button = buttonOf(visit);
  await signIn(visit);
  await waitForSync(visit);
  await page.addInitScript(
    "new MutationObserver(() => { document.documentElement.style.fontSize = '200%'; }).observe(document, { childList: true })",
  );
  await page.reload();
  await button('Menu').waitFor({ timeout: 60_000 });

  const begin = () =>
    page.evaluate(() => {
      const { ranch } = globalThis as never as {
        ranch: { store: { dispatch(what: object): void } };
      };
      ranch.store.dispatch({ type: 'USER_FIRST_LOGIN', payload: { data: true } });
    });
  await begin();
  for (let step = 1; step <= 8; step += 1) {
    await page.getByText(`Step ${step}/8`).waitFor();
    const bubble = await page.getByRole('dialog').last().boundingBox();
    expect(bubble?.y).toBeGreaterThanOrEqual(0);
    expect((bubble?.y ?? 0) + (bubble?.height ?? height)).toBeLessThanOrEqual(height);
    await button(step < 8 ? 'Next' : 'Finish').click();
  }
  await button('Menu').waitFor();
  await begin();
  await button('Skip').click();
  await page.getByText('Step 1/8').waitFor({ state: 'detached' });

  await page.getByRole('tab', { name: 'Cattle' }).click();
  await page.getByRole('searchbox').fill('nobody');
  const words = await page.getByText(/^Please try again/).boundingBox();
  const add = await button('Add Animal').boundingBox();
  expect((words?.y ?? height) + (words?.height ?? 0)).toBeLessThanOrEqual(add?.y ?? 0);
});
