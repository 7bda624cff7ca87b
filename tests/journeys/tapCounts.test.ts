import type { Locator, Page } from 'playwright-core';
import { signIn, startServerAndOpenApp, waitForSync } from './browser';
import { type TapCountingUser, tapCountingUser } from './tapCountingUser';

const SMALL = { width: 360, height: 640 };

interface ThumbUser extends TapCountingUser {
  page: Page;
}

const animalCheckbox = ({ page }: ThumbUser, at: number) =>
  page
    .getByRole('checkbox', { name: /^Select / })
    .filter({ visible: true })
    .nth(at);

/** Opens an activity's form with the first `count` animals of the list. */
async function startActivity(user: ThumbUser, activity: string, count = 1) {
  await user.tap(user.page.getByRole('tab', { name: 'Activities' }));
  await user.press(new RegExp(`^${activity}( New)?$`));
  // Waits until the success message of the previous activity has disappeared, because the message
  // would cover some of the animals.
  if (count > 3) await user.page.getByText(/successfully/).waitFor({ state: 'detached' });
  // Selects the animals from bottom to top, because a bar appears after the first selection and
  // covers the last animal.
  for (let at = count - 1; at >= 0; at -= 1) await user.tap(animalCheckbox(user, at));
  await user.press('Continue');
}

/** Opens a field's list and selects the first option. */
async function pickFirst(user: ThumbUser, field: string, role: 'radio' | 'checkbox' = 'radio') {
  await user.press(new RegExp(`^${field}, `));
  const list = user.page.getByRole('dialog');
  await user.tap(list.getByRole(role));
  if (role === 'checkbox') await user.press(/^OK/);
  await list.waitFor({ state: 'detached' });
}

const waitForVisible = (target: Locator) => target.filter({ visible: true }).first().waitFor();

async function perform(user: ThumbUser) {
  await user.press('Perform Activity');
  await waitForVisible(user.page.getByRole('heading', { name: 'Green Valley Dairy' }));
}

const radio = ({ page }: ThumbUser, name: string) => page.getByRole('radio', { name, exact: true });

/**
 * Common jobs of a user, with the maximum number of taps that each job may need. A tap into a text
 * field counts too.
 */
const jobs: [job: string, taps: number, run: (user: ThumbUser) => Promise<unknown>][] = [
  [
    'finding a cow',
    3,
    async (user) => {
      await user.tap(user.page.getByRole('tab', { name: 'Cattle' }));
      await user.write(user.page.getByRole('searchbox'), 'h003');
      await user.press(/^H003/);
      await waitForVisible(user.page.getByRole('tab', { name: 'Timeline' }));
      await user.page.goBack();
    },
  ],
  [
    // Two of the taps open the list in which each cow has a weight of its own.
    'weighing five cows',
    12 + 2,
    async (user) => {
      const { page } = user;
      await startActivity(user, 'Weight Measurement', 5);
      await user.write(page.getByLabel('Avg. Weight', { exact: true }), '900');
      await user.press('Edit');
      await user.tap(page.getByRole('dialog').getByRole('textbox', { name: /^Current weight/ }));
      for (const weight of ['901', '902', '903', '904', '905']) {
        await page.keyboard.press('ControlOrMeta+A');
        await page.keyboard.type(weight);
        await page.keyboard.press('Enter');
      }
      await user.press('Save');
      await perform(user);
    },
  ],
  [
    'moving five cows',
    11,
    async (user) => {
      await startActivity(user, 'Location Movement', 5);
      await pickFirst(user, 'Movement To');
      await perform(user);
    },
  ],
  [
    'treating a cow',
    9,
    async (user) => {
      await startActivity(user, 'New Treatment');
      await pickFirst(user, 'Diagnosis');
      await pickFirst(user, 'Medication');
      await perform(user);
    },
  ],
  [
    'milking three cows',
    8,
    async (user) => {
      await startActivity(user, 'Milking', 3);
      await user.write(user.page.getByLabel('Milk Yield', { exact: true }), '12');
      await perform(user);
    },
  ],
  [
    'breeding a cow',
    8,
    async (user) => {
      await startActivity(user, 'Breeding');
      await pickFirst(user, 'Bull', 'checkbox');
      await perform(user);
    },
  ],
  [
    'checking a cow',
    8,
    async (user) => {
      await startActivity(user, 'Pregnancy Check');
      await user.tap(radio(user, 'Pregnant'));
      await user.press(/^Expected Calving Date/);
      await user.press('Today');
      await perform(user);
    },
  ],
  [
    'a calving',
    12,
    async (user) => {
      await startActivity(user, 'Calving');
      await pickFirst(user, 'Birthing Ease');
      await user.press('Add Calf');
      await user.write(user.page.getByLabel('Ear Tag', { exact: true }), 'Z1');
      await user.tap(radio(user, 'Heifer'));
      await user.press('Save');
      await user.press('No');
      await user.tap(user.page.getByRole('dialog').getByRole('button', { name: 'Save' }));
      await waitForVisible(user.page.getByRole('heading', { name: 'Green Valley Dairy' }));
    },
  ],
  [
    'selling a cow',
    6,
    async (user) => {
      await startActivity(user, 'Sale');
      await user.write(user.page.getByLabel('Sale Price', { exact: true }), '900');
      await perform(user);
    },
  ],
  [
    'an expense',
    8,
    async (user) => {
      const { page } = user;
      await user.press('Menu');
      await user.press('Finances');
      await user.press('Add Record');
      await user.tap(radio(user, 'Expense'));
      await pickFirst(user, 'Expense Type');
      await user.write(page.getByLabel('Cost', { exact: true }), '12');
      await user.press('Save');
      await waitForVisible(page.getByText('Finance added successfully!'));
    },
  ],
];

test('common jobs need only one thumb and few taps', async () => {
  const session = await startServerAndOpenApp({ viewport: SMALL });
  const { page } = session;
  await signIn(session);
  await waitForSync(session);
  const slow: string[] = [];
  for (const [job, maximum, run] of jobs) {
    const thumb = tapCountingUser(page);
    await run({ ...thumb, page });
    if (thumb.taps() > maximum) slow.push(`${job}: ${thumb.taps()} taps, not ${maximum}`);
  }
  expect(slow).toEqual([]);
});
