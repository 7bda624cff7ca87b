import { type BrowserSession, signIn, startServerAndOpenApp, waitForSync } from './browser';
import { findVisible, pickFromList, press, typeText } from './userActions';

/** What somebody types on a device that is set to this, and the amount that it is. */
const typed: Record<string, [typed: string, amount: string][]> = {
  'en-US': [
    ['1,250', '1,250'],
    ['12.5', '12.5'],
    ['1,250.75', '1,250.75'],
  ],
  'es-ES': [
    ['1.250', '1,250'],
    ['12,5', '12.5'],
    ['1.250,75', '1,250.75'],
  ],
  'fr-FR': [
    ['1250', '1,250'],
    ['12,125', '12.125'],
    ['1 250,75', '1,250.75'],
  ],
  'pt-BR': [
    ['1.250', '1,250'],
    ['12,125', '12.125'],
    ['1.250,75', '1,250.75'],
  ],
};

/** Opens a screen, for the first two cows where it is about animals. */
const open = ({ page }: BrowserSession, name: string) =>
  page.evaluate(async (screen) => {
    const { ranch } = globalThis as never as {
      ranch: {
        herd(filters: object): Promise<{ sv_id: number }[]>;
        open(name: string, params: object): void;
      };
    };
    const herd = await ranch.herd({ STATUS: [1], TYPE: [2] });
    const selectedAnimals = [herd[0], herd[1]];
    ranch.open(screen, { selectedAnimals, animalIds: selectedAnimals.map((cow) => cow?.sv_id) });
  }, name);

interface Kind {
  screen: string;
  label: string;
  before?: (visit: BrowserSession) => Promise<unknown>;
  save: string;
  /** Newest first. */
  stored: string;
}

const kinds: Record<string, Kind> = {
  money: {
    screen: 'Add Expense / Income',
    label: 'Cost',
    before: async ({ page }) => {
      await findVisible(page, 'radio', 'Expense').click();
      await pickFromList(page, 'Expense Type', 'Cattle Feed');
    },
    save: 'Save',
    stored: 'SELECT amount FROM finance ORDER BY created_at DESC, rowid DESC LIMIT 1',
  },
  weight: {
    screen: 'WeightManagementActivity',
    label: 'Avg. Weight',
    save: 'Perform Activity',
    stored: 'SELECT weight FROM weightMeasurementAcitvity ORDER BY rowid DESC LIMIT 1',
  },
  milk: {
    screen: 'Milking Session',
    label: 'Milk Yield',
    save: 'Perform Activity',
    stored: `SELECT json_extract(activityFormData, '$[0].dataValue') FROM milkingSession
      ORDER BY rowid DESC LIMIT 1`,
  },
  // What it asks at the end stays open.
  area: {
    screen: 'AddNewPasture',
    label: 'Area',
    before: ({ page }) => typeText(page, 'Location Name', 'Creek Bottom'),
    save: 'Add',
    stored: "SELECT acres FROM pasturess WHERE name = 'Creek Bottom'",
  },
};

test.each(Object.entries(typed))(
  'on a device set to %s, what is typed is what is stored',
  async (locale, cases) => {
    const visit = await startServerAndOpenApp({ locale });
    const { page, sql } = visit;
    await signIn(visit);
    await waitForSync(visit);

    await open(visit, 'WeightManagementActivity');
    await typeText(page, 'Avg. Weight', '500');
    await press(page, 'Edit');
    const single = page.getByRole('dialog').getByLabel('Current weight', { exact: true }).first();
    for (const [text, amount] of cases) {
      await single.click();
      await page.keyboard.type(text);
      await single.blur();
      expect(await single.inputValue()).toBe(amount);
    }
    await press(page, 'Save');
    await press(page, 'Perform Activity');
    await page.getByRole('heading', { name: 'Green Valley Dairy' }).waitFor();
    const weights = await sql('SELECT weight FROM weightMeasurementAcitvity ORDER BY rowid DESC');
    expect(
      weights
        .slice(0, 2)
        .map(({ weight }) => Number(weight))
        .sort(),
    ).toEqual([1250.75, 500]);

    for (const { screen, label, before, save, stored } of Object.values(kinds)) {
      await open(visit, screen);
      const field = page.getByLabel(label, { exact: true }).filter({ visible: true });
      await field.waitFor();
      await before?.(visit);
      for (const [text, amount] of cases) {
        // Whoever taps an amount replaces it.
        await field.click();
        await page.keyboard.type(text);
        expect(await field.inputValue()).toBe(text);
        await field.blur();
        expect(await field.inputValue()).toBe(amount);
      }
      // The second digit is corrected.
      await field.click();
      for (const key of ['Home', 'ArrowRight', 'Delete', '3']) await page.keyboard.press(key);
      await press(page, save);
      await page
        .getByText(/success|another location/i)
        .first()
        .waitFor();
      const [row = {}] = await sql(stored);
      expect([label, ...Object.values(row).map(Number)]).toEqual([label, 1350.75]);
    }
  },
);
