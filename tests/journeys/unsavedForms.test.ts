import type { Locator, Page } from 'playwright-core';
import { openWithSampleData } from './allScreens';
import { signIn, startServerAndOpenApp, waitForSync, waitUntil } from './browser';
import { findVisible, press } from './userActions';

/** Edited behind their pencil. */
const records = ['DetailPasture', 'GroupDetail', 'WorkerDetail'];

const forms = [
  ...records,
  'AddAnimal',
  'Add Expense / Income',
  'AddNewPasture',
  'Body Condition Score',
  'Breeding Soundness Exam Activity',
  'BreedingActivity',
  'CalvingActivity',
  'CastrationActivity',
  'CreateEvent',
  'DeadAnimalActivity',
  'EditProfile',
  'Feeding',
  'GroupMovementActivity',
  'Milk Evaluation',
  'Milking Session',
  'NewTreatmentActivity',
  'Observation',
  'PastureMaintenanceActivity',
  'PastureMovementActivity',
  'PregnancyCheckActivity',
  'PromoteToBullActivity',
  'PromoteToReplacementHeifer',
  'Ranch Preferences',
  'Record Heat Activity',
  'SaleActivity',
  'Semen Collection Activity',
  'Vaccination',
  'WeaningActivity',
  'WeightManagementActivity',
  'Withdrawal',
];

const open = (part: Page | Locator) =>
  part
    .locator('[role=radio], [role=checkbox]')
    .and(part.locator('[aria-checked=false]:not([aria-disabled=true])'))
    .filter({ visible: true })
    .first();

/** The ways to change something: where it is found, and what is done with it. */
const changes: [find: (page: Page) => Locator, change: (found: Locator, page: Page) => unknown][] =
  [
    [
      (page) => page.locator('input:not([readonly]), textarea').filter({ visible: true }).first(),
      (field) => field.pressSequentially('1'),
    ],
    [open, (pill) => pill.click()],
    [
      (page) => page.getByRole('main').getByRole('button', { expanded: false }).last(),
      async (field, page) => {
        await field.click();
        const sheet = page.getByRole('dialog');
        await open(sheet).click();
        const done = sheet.getByRole('button', { name: /^(OK|Confirm)/ });
        if (await done.isVisible()) await done.click();
        await sheet.waitFor({ state: 'detached' });
      },
    ],
  ];

test('a form asks once before anything in it is lost; the arrow leaves one that was only opened', async () => {
  const visit = await startServerAndOpenApp();
  const { page } = visit;
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await signIn(visit);
  await waitForSync(visit);
  const question = page.getByText('You have unsaved data');
  const home = page.url();
  const isHome = () => waitUntil(() => page.url() === home);
  const enter = async (name: string) => {
    await openWithSampleData(visit, name);
    await waitUntil(() => page.url() !== home);
    await findVisible(page, 'button', 'Back').waitFor();
    await waitUntil(
      async () => !(await page.getByRole('progressbar').filter({ visible: true }).count()),
    );
    if (records.includes(name)) await press(page, 'Edit');
  };

  for (const [at, name] of forms.entries()) {
    await enter(name);
    await press(page, 'Back');
    await isHome();

    await enter(name);
    // The kinds of control take turns, as far as the form has them.
    for (const turn of [at, at + 1, at + 2]) {
      const [find, change] = changes[turn % 3] as (typeof changes)[number];
      const found = find(page);
      if (!(await found.count())) continue;
      await change(found, page);
      break;
    }
    const asked = page.waitForEvent('dialog');
    await page.evaluate('void setTimeout(() => location.reload())');
    const dialog = await asked;
    expect(dialog.type()).toBe('beforeunload');
    await dialog.dismiss();
    await (at % 2 ? press(page, 'Back') : page.goBack());
    await question.waitFor();
    expect(await question.count()).toBe(1);
    await press(page, 'Confirm');
    await isHome();
  }
});
