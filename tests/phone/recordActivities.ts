import { type ActivityKind, activityKinds } from '../../src/constants/activityKinds';
import en from '../../src/localization/en.json';
import more from '../../src/localization/en.more.json';
import { routes } from '../../src/screens/routes';
import { waitUntil } from '../helpers/waitUntilAndWaitForSync';
import type { Phone } from './phoneProcess';

const texts = { ...en, ...more };

type Step = (phone: Phone) => Promise<unknown>;

const tapButton =
  (words: string): Step =>
  (phone) =>
    phone.tap(words);
const typeText =
  (label: string, text: string): Step =>
  (phone) =>
    phone.type(label, text);
const pickFromList =
  (label: string, ...names: (string | RegExp)[]): Step =>
  (phone) =>
    phone.pick(label, ...names);

const COW = 'animalTypeId = 2';
const BULL = 'animalTypeId = 1';
const CALF = 'animalTypeId = 3';
const HEIFER = `${CALF} AND animalGenderId = 2`;
const BULL_CALF = `${CALF} AND animalGenderId = 1`;

/**
 * For each kind of activity: a SQL condition for a suitable animal, and the steps that fill in the
 * form.
 */
const forms: Record<ActivityKind, [animalCondition: string, ...Step[]]> = {
  pastureMovement: [`${COW} AND pasture <> 'Oak Ridge'`, pickFromList('Movement To', 'Oak Ridge')],
  groupMovement: [COW, pickFromList('Movement To', 'Dry Cows')],
  treatment: [
    COW,
    pickFromList('Diagnosis', 'Foot Rot'),
    typeText('Dosage', '10 ml'),
    typeText('Treatment Cost', '40'),
  ],
  weightMeasurement: [COW, typeText('Current weight', '912.5')],
  castration: [BULL_CALF, pickFromList('Castration Method', 'Banding')],
  weaning: [`${CALF} AND weaningDate IS NULL`, typeText('Weaning Weight', '412.5')],
  breeding: [
    `${COW} AND breedStatusName = 'Open'`,
    pickFromList('Bull', /^[A-Z]+\d/),
    typeText('Breeding Cost', '1,250.5'),
  ],
  pregnancyCheck: [`${COW} AND breedStatusName = 'Exposed'`, tapButton('Pregnant')],
  calving: [
    `${COW} AND breedStatusName = 'Pregnant'`,
    pickFromList('Birthing Ease', 'Easy Pull'),
    tapButton('Add Calf'),
    (phone) => phone.type('Ear Tag', `${phone.setup.os}1`),
    tapButton('Heifer'),
    tapButton('Save'),
    tapButton('No'),
    (phone) => phone.waitForText(/^Would you like to return/),
  ],
  yearling: [CALF, typeText('Yearling Weight', '700')],
  deadAnimal: [COW, pickFromList('Cause of Death', 'Bloat')],
  sale: [COW, typeText('Sale Price', '301.5')],
  promoteToBull: [BULL_CALF],
  promoteToCow: [HEIFER],
  pastureMaintenance: ['', pickFromList('Maintenance Type', 'Fence Repair')],
  recordHeat: [COW, pickFromList('Behaviour Indicating Heat', 'Restlessness', 'Mounting others')],
  // A warning appears before the form of a breeding soundness exam. "Continue" closes it.
  breedingSoundnessExam: [BULL, tapButton('Continue'), pickFromList('Results', 'Deferred')],
  semenCollection: [
    BULL,
    pickFromList('Container', 'Tank 1'),
    typeText('Volume of semen collected', '12.5'),
    typeText('Motility percentage', '80'),
  ],
  milkingSession: [
    COW,
    // The amount is typed with a comma, because in many languages the number keypad has a comma as
    // the decimal separator.
    typeText('Milk Yield', '12,5'),
    typeText('Milk Consumed', '2'),
    pickFromList('Equipment Used', 'By Hand'),
  ],
  feeding: [COW, pickFromList('Feed Type', 'Alfalfa Hay'), typeText('Quantity Fed', '1250')],
  withdrawal: [COW, typeText('Withdrawal Period', '14')],
  vaccination: [COW, pickFromList('Vaccine Name', 'BVD-IBR'), typeText('Vet Name', 'Dr Hill')],
  bodyConditionScore: [COW, pickFromList('Body Condition Score', '4')],
  milkEvaluation: [COW, typeText('Milk Fat Percentage', '4.1'), tapButton('No')],
  observation: [
    COW,
    pickFromList('Observation Type', 'Injury'),
    tapButton('Severe'),
    typeText('Detailed Description', 'Left hind'),
  ],
  replacementHeifer: [HEIFER],
};

export const allActivityKinds = Object.keys(forms) as ActivityKind[];

export const tapSaveButton = (phone: Phone, kind: ActivityKind) =>
  phone.tap(kind === 'calving' ? 'Save' : 'Perform Activity');

/**
 * Activity kinds that are missing in the list from which users choose an activity for an animal.
 * Tests open the forms of these kinds directly.
 */
const OPENED_DIRECTLY: ActivityKind[] = ['observation', 'withdrawal', 'pastureMaintenance'];

type Row = Record<string, unknown>;

interface RanchGlobal {
  store: {
    getState(): { activity: { activityType: Row[] }; enums: { pastures: Row[] } };
  };
  herd(filters: object): Promise<Row[]>;
  open(screen: string, params?: object): void;
}

/** Opens `screen` with the animal that has the ear tag `tag`. This function runs inside the app. */
async function openScreenWithAnimal({
  screen,
  id,
  tag,
}: {
  screen: string;
  id: number;
  tag: string;
}) {
  const { store, herd, open } = (globalThis as never as { ranch: RanchGlobal }).ranch;
  const { activity, enums } = store.getState();
  const kind = activity.activityType.find(({ sv_id }) => sv_id === id);
  const found = await herd({ VISUAL_ID: tag });
  const selectedAnimals = found.filter(({ visualId }) => visualId === tag);
  open(screen, {
    selectedAnimals,
    animalIds: selectedAnimals.map(({ sv_id }) => sv_id),
    pastures: enums.pastures.slice(0, 1),
    activity: kind,
    currentActivity: kind,
  });
}

const countActivities = async (phone: Phone) => {
  const [row] = await phone.sql('SELECT count(*) AS count FROM batches');
  return Number(row?.count);
};

/** Opens an activity's form with a suitable animal and fills it in. */
export async function openAndFillInActivityForm(phone: Phone, kind: ActivityKind) {
  const [animalCondition, ...steps] = forms[kind];
  const { id, route, titleKey } = activityKinds[kind];
  // The Android phone takes the first suitable animal and the iPhone takes the last one, so that
  // the two phones choose different animals.
  const order = phone.setup.os === 'ios' ? 'DESC' : 'ASC';
  const [animal] = await phone.sql(
    `SELECT visualId FROM animal WHERE ${animalCondition || 'TRUE'} AND animalStatusId = 1 AND NOT isDeleted
     ORDER BY visualId ${order} LIMIT 1`,
  );
  const isOpenedDirectly = OPENED_DIRECTLY.includes(kind);
  const screen = isOpenedDirectly ? routes[route] : routes.ChooseActivity;
  await phone.evaluate(openScreenWithAnimal, { screen, id, tag: String(animal?.visualId) });
  if (!isOpenedDirectly) {
    await phone.tap(new RegExp(`^${texts[titleKey]}( ?New)?$`));
    // For a single pregnant cow, the calving form opens without a press on "Perform now".
    if (kind !== 'calving') await phone.tap('Perform now');
  }
  for (const step of steps) await step(phone);
}

/** Records an activity and waits until it is stored. */
export async function recordActivity(phone: Phone, kind: ActivityKind) {
  const countBefore = await countActivities(phone);
  await openAndFillInActivityForm(phone, kind);
  await tapSaveButton(phone, kind);
  await waitUntil(async () => (await countActivities(phone)) > countBefore);
  await phone.waitForText('Green Valley Dairy');
}
