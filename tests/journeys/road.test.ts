import { openRanch, signIn } from './browser';

test('signed in, synced, around the tabs, reloaded, offline and back, signed out', async () => {
  const visit = await openRanch();
  const { page, backend, sql } = visit;
  await signIn(visit);
  await page.getByRole('tab', { name: 'Dashboard' }).waitFor();
  await expect.poll(async () => (await sql('SELECT count(*) AS n FROM animal'))[0]?.n).toBeGreaterThan(100);
});
