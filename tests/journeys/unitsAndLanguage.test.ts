import { signIn, startServerAndOpenApp, waitForSync } from './browser';

test('after a change to kilograms and Spanish, the app shows no pounds and no English texts', async () => {
  const session = await startServerAndOpenApp();
  const { page } = session;
  const press = (name: string | RegExp) =>
    page.getByRole('button', { name }).filter({ visible: true }).last().click();
  await signIn(session);
  await waitForSync(session);

  await press('Menu');
  await press('My Profile');
  await page.getByRole('tab', { name: 'Preferences' }).click();
  await press(/^Weight Unit/);
  await page.getByRole('radio', { name: 'Kilograms' }).click();
  await press('Save');
  await press('Confirm');
  await page.getByText('Preferences updated successfully!').waitFor();
  await page.getByText('Activity Alerts').waitFor();
  await page.getByText(/\d kg/).first().waitFor();
  expect(await page.getByText(/\blbs\b/).count()).toBe(0);

  // The menu is still open after the preferences were saved, so the test does not open the menu
  // again.
  await press('My Profile');
  await press('Edit Profile');
  await press(/^Language/);
  await page.getByRole('radio', { name: 'Español' }).click();
  await press('Update');
  await press('Confirm');

  await page
    .getByRole('textbox', { name: 'Correo electrónico' })
    .fill('owner@example.com', { timeout: 60_000 });
  await page.getByLabel('Contraseña', { exact: true }).fill('demo-ranch-1');
  await press(/^entrar$/i);
  await waitForSync(session);
  await page.getByText('Últimas actividades').waitFor();
  await page
    .getByText(/hace .* por/)
    .first()
    .waitFor();
  expect(await page.getByText(/\bago\b/).count()).toBe(0);
});
