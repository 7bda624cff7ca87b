import { readFileSync } from 'node:fs';
import { openRanch, signIn, synced } from './browser';

test('a report is had as a spreadsheet and as a PDF; a newcomer is shown around once', async () => {
  const visit = await openRanch();
  const { page } = visit;
  const button = (name: string | RegExp) =>
    page.getByRole('button', { name }).filter({ visible: true });
  await signIn(visit);
  await synced(visit);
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
  expect(await arrival('Download PDF')).toEqual(['Dead Animals Report.pdf', '%PDF']);
  await button('Generate PDF Report').waitFor();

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
    await button(step < 8 ? 'Next' : 'Finish').click();
  }
  await button('Generate PDF Report').waitFor();
  await begin();
  await button('Skip').click();
  await page.getByText('Step 1/8').waitFor({ state: 'detached' });
});
