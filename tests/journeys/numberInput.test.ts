import { type BrowserSession, signIn, startServerAndOpenApp, waitForSync } from './browser';
import { findVisible, pickFromList, press, typeText } from './userActions';

/** For each locale: the typed text, and the text that the field shows afterwards. */
const inputs: Record<string, [typed: string, formatted: string][]> = {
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

/** Opens a screen with the first two cows selected. */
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

interface NumberField {
  screen: string;
  label: string;
  prepare?: (session: BrowserSession) => Promise<unknown>;
  save: string;
  /** Query for the stored value of the newest record. */
  storedValueQuery: string;
}

const numberFields: Record<string, NumberField> = {
  money: {
    screen: 'Add Expense / Income',
    label: 'Cost',
    prepare: async ({ page }) => {
      await findVisible(page, 'radio', 'Expense').click();
      await pickFromList(page, 'Expense Type', 'Cattle Feed');
    },
    save: 'Save',
    storedValueQuery: 'SELECT amount FROM finance ORDER BY created_at DESC, rowid DESC LIMIT 1',
  },
  weight: {
    screen: 'WeightManagementActivity',
    label: 'Avg. Weight',
    save: 'Perform Activity',
    storedValueQuery: 'SELECT weight FROM weightMeasurementAcitvity ORDER BY rowid DESC LIMIT 1',
  },
  milk: {
    screen: 'Milking Session',
    label: 'Milk Yield',
    save: 'Perform Activity',
    storedValueQuery: `SELECT json_extract(activityFormData, '$[0].dataValue') FROM milkingSession
      ORDER BY rowid DESC LIMIT 1`,
  },
  // The area must be the last field that the test fills in, because the app asks a question after
  // saving a pasture, and the test doesn't close this question.
  area: {
    screen: 'AddNewPasture',
    label: 'Area',
    prepare: ({ page }) => typeText(page, 'Location Name', 'Creek Bottom'),
    save: 'Add',
    storedValueQuery: "SELECT acres FROM pasturess WHERE name = 'Creek Bottom'",
  },
};

test.each(Object.entries(inputs))(
  'with the number format of %s, the stored number is the typed number',
  async (locale, cases) => {
    const session = await startServerAndOpenApp({ locale });
    const { page, sql } = session;
    await signIn(session);
    await waitForSync(session);

    await open(session, 'WeightManagementActivity');
    await typeText(page, 'Avg. Weight', '500');
    await press(page, 'Edit');
    const weightField = page
      .getByRole('dialog')
      .getByLabel('Current weight', { exact: true })
      .first();
    for (const [text, formatted] of cases) {
      await weightField.click();
      await page.keyboard.type(text);
      await weightField.blur();
      expect(await weightField.inputValue()).toBe(formatted);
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

    for (const { screen, label, prepare, save, storedValueQuery } of Object.values(numberFields)) {
      await open(session, screen);
      const field = page.getByLabel(label, { exact: true }).filter({ visible: true });
      await field.waitFor();
      await prepare?.(session);
      for (const [text, formatted] of cases) {
        // A click selects the whole amount, so typing replaces it.
        await field.click();
        await page.keyboard.type(text);
        expect(await field.inputValue()).toBe(text);
        await field.blur();
        expect(await field.inputValue()).toBe(formatted);
      }
      // Replaces the second digit of the amount, so that 1,250.75 becomes 1,350.75.
      await field.click();
      for (const key of ['Home', 'ArrowRight', 'Delete', '3']) await page.keyboard.press(key);
      const message = page.getByText(/success|another location/i).first();
      // Waits until the success message of the previous record has disappeared, because the next
      // message looks the same.
      await message.waitFor({ state: 'detached' });
      await press(page, save);
      await message.waitFor();
      const [row = {}] = await sql(storedValueQuery);
      expect([label, ...Object.values(row).map(Number)]).toEqual([label, 1350.75]);
    }
  },
);
