import type { Locator, Page } from 'playwright-core';
import { signIn, startServerAndOpenApp, waitForSync, waitUntil } from './browser';
import { openScreenWithSampleData } from './openScreenWithSampleData';
import { findVisible, press } from './userActions';

/** Screens that show a record and become a form after a press on "Edit". */
const recordScreens = ['DetailPasture', 'GroupDetail', 'WorkerDetail'];

const formScreens = [
  ...recordScreens,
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

const firstUnchecked = (part: Page | Locator) =>
  part
    .locator('[role=radio], [role=checkbox]')
    .and(part.locator('[aria-checked=false]:not([aria-disabled=true])'))
    .filter({ visible: true })
    .first();

/**
 * For each of three kinds of form controls: a function that finds such a control, and a function
 * that changes its value.
 */
const changes: [find: (page: Page) => Locator, change: (found: Locator, page: Page) => unknown][] =
  [
    [
      (page) => page.locator('input:not([readonly]), textarea').filter({ visible: true }).first(),
      (field) => field.pressSequentially('1'),
    ],
    [firstUnchecked, (pill) => pill.click()],
    [
      (page) => page.getByRole('main').getByRole('button', { expanded: false }).last(),
      async (field, page) => {
        await field.click();
        const sheet = page.getByRole('dialog');
        await sheet.waitFor();
        // On the first day of a month, a form may accept no other day of this month.
        const previousMonth = findVisible(page, 'button', 'Previous month');
        if (await previousMonth.isVisible()) await previousMonth.click();
        await firstUnchecked(sheet).click();
        const done = sheet.getByRole('button', { name: /^(OK|Confirm)/ });
        if (await done.isVisible()) await done.click();
        await sheet.waitFor({ state: 'detached' });
      },
    ],
  ];

test('leaving a changed form asks once; an unchanged form closes without a question', async () => {
  const session = await startServerAndOpenApp();
  const { page } = session;
  await signIn(session);
  await waitForSync(session);
  const question = page.getByText('You have unsaved data');
  const home = page.url();
  const isHome = () => waitUntil(() => page.url() === home);
  const openForm = async (name: string) => {
    await openScreenWithSampleData(session, name);
    await waitUntil(() => page.url() !== home);
    await findVisible(page, 'button', 'Back').waitFor();
    await waitUntil(
      async () => !(await page.getByRole('progressbar').filter({ visible: true }).count()),
    );
    if (recordScreens.includes(name)) await press(page, 'Edit');
  };

  for (const [at, name] of formScreens.entries()) {
    await openForm(name);
    await press(page, 'Back');
    await isHome();

    await openForm(name);
    // Changes one control of the form. To test all three kinds of controls, each form begins with
    // another kind. If the form has no such control, the next kind is tried.
    for (const turn of [at, at + 1, at + 2]) {
      const [find, change] = changes[turn % 3] as (typeof changes)[number];
      const found = find(page);
      if (!(await found.count())) continue;
      await change(found, page);
      break;
    }
    const dialogEvent = page.waitForEvent('dialog');
    await page.evaluate('void setTimeout(() => location.reload())');
    const dialog = await dialogEvent;
    expect(dialog.type()).toBe('beforeunload');
    await dialog.dismiss();
    await (at % 2 ? press(page, 'Back') : page.goBack());
    await question.waitFor();
    expect(await question.count()).toBe(1);
    await press(page, 'Confirm');
    await isHome();
  }
});
