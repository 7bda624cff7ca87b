import type { Locator, Page } from 'playwright-core';
import { signIn, startServerAndOpenApp, waitForSync } from './browser';
import { type OneHandUser, oneHandUser } from './oneHandUser';

const SMALL = { width: 360, height: 640 };

interface Hand extends OneHandUser {
  page: Page;
}

const mark = ({ page }: Hand, at: number) =>
  page
    .getByRole('checkbox', { name: /^Select / })
    .filter({ visible: true })
    .nth(at);

/** Chooses so many animals of those that are in sight for an activity. */
async function begin(hand: Hand, activity: string, count = 1) {
  await hand.tap(hand.page.getByRole('tab', { name: 'Activities' }));
  await hand.press(new RegExp(`^${activity}( New)?$`));
  // The message about the activity before takes the room of the last animals for four seconds.
  if (count > 3) await hand.page.getByText(/successfully/).waitFor({ state: 'detached' });
  // From below: the bar of the choice will cover the last one.
  for (let at = count - 1; at >= 0; at -= 1) await hand.tap(mark(hand, at));
  await hand.press('Continue');
}

/** Opens a field's list and takes the first that it offers. */
async function pick(hand: Hand, field: string, role: 'radio' | 'checkbox' = 'radio') {
  await hand.press(new RegExp(`^${field}, `));
  const list = hand.page.getByRole('dialog');
  await hand.tap(list.getByRole(role));
  if (role === 'checkbox') await hand.press(/^OK/);
  await list.waitFor({ state: 'detached' });
}

const seen = (target: Locator) => target.filter({ visible: true }).first().waitFor();

async function perform(hand: Hand) {
  await hand.press('Perform Activity');
  await seen(hand.page.getByRole('heading', { name: 'Green Valley Dairy' }));
}

const radio = ({ page }: Hand, name: string) => page.getByRole('radio', { name, exact: true });

/** What is done most often, with the taps that it may take; those into a field count, too. */
const jobs: [job: string, taps: number, run: (hand: Hand) => Promise<unknown>][] = [
  [
    'finding a cow',
    3,
    async (hand) => {
      await hand.tap(hand.page.getByRole('tab', { name: 'Cattle' }));
      await hand.write(hand.page.getByRole('searchbox'), 'h003');
      await hand.press(/^H003/);
      await seen(hand.page.getByRole('tab', { name: 'Timeline' }));
      await hand.page.goBack();
    },
  ],
  [
    // Two of them lead to the figures.
    'weighing five cows',
    12 + 2,
    async (hand) => {
      const { page } = hand;
      await begin(hand, 'Weight Measurement', 5);
      await hand.write(page.getByLabel('Avg. Weight', { exact: true }), '900');
      await hand.press('Edit');
      await hand.tap(page.getByRole('dialog').getByRole('textbox', { name: /^Current weight/ }));
      for (const weight of ['901', '902', '903', '904', '905']) {
        await page.keyboard.press('ControlOrMeta+A');
        await page.keyboard.type(weight);
        await page.keyboard.press('Enter');
      }
      await hand.press('Save');
      await perform(hand);
    },
  ],
  [
    'moving five cows',
    11,
    async (hand) => {
      await begin(hand, 'Location Movement', 5);
      await pick(hand, 'Movement To');
      await perform(hand);
    },
  ],
  [
    'treating a cow',
    9,
    async (hand) => {
      await begin(hand, 'New Treatment');
      await pick(hand, 'Diagnosis');
      await pick(hand, 'Medication');
      await perform(hand);
    },
  ],
  [
    'milking three cows',
    8,
    async (hand) => {
      await begin(hand, 'Milking', 3);
      await hand.write(hand.page.getByLabel('Milk Yield', { exact: true }), '12');
      await perform(hand);
    },
  ],
  [
    'breeding a cow',
    8,
    async (hand) => {
      await begin(hand, 'Breeding');
      await pick(hand, 'Bull', 'checkbox');
      await perform(hand);
    },
  ],
  [
    'checking a cow',
    8,
    async (hand) => {
      await begin(hand, 'Pregnancy Check');
      await hand.tap(radio(hand, 'Pregnant'));
      await hand.press(/^Expected Calving Date/);
      await hand.press('Today');
      await perform(hand);
    },
  ],
  [
    'a calving',
    12,
    async (hand) => {
      await begin(hand, 'Calving');
      await pick(hand, 'Birthing Ease');
      await hand.press('Add Calf');
      await hand.write(hand.page.getByLabel('Ear Tag', { exact: true }), 'Z1');
      await hand.tap(radio(hand, 'Heifer'));
      await hand.press('Save');
      await hand.press('No');
      await hand.tap(hand.page.getByRole('dialog').getByRole('button', { name: 'Save' }));
      await seen(hand.page.getByRole('heading', { name: 'Green Valley Dairy' }));
    },
  ],
  [
    'selling a cow',
    6,
    async (hand) => {
      await begin(hand, 'Sale');
      await hand.write(hand.page.getByLabel('Sale Price', { exact: true }), '900');
      await perform(hand);
    },
  ],
  [
    'an expense',
    8,
    async (hand) => {
      const { page } = hand;
      await hand.press('Menu');
      await hand.press('Finances');
      await hand.press('Add Record');
      await hand.tap(radio(hand, 'Expense'));
      await pick(hand, 'Expense Type');
      await hand.write(page.getByLabel('Cost', { exact: true }), '12');
      await hand.press('Save');
      await seen(page.getByText('Finance added successfully!'));
    },
  ],
];

test('what is done most often takes one thumb and few taps', async () => {
  const visit = await startServerAndOpenApp({ viewport: SMALL });
  const { page } = visit;
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await signIn(visit);
  await waitForSync(visit);
  const slow: string[] = [];
  for (const [job, most, run] of jobs) {
    const thumb = oneHandUser(page);
    await run({ ...thumb, page });
    if (thumb.taps() > most) slow.push(`${job}: ${thumb.taps()} taps, not ${most}`);
  }
  expect(slow).toEqual([]);
});
