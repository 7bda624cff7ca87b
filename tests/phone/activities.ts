import { type ActivityKind, activityKinds } from '../../src/constants/activities';
import en from '../../src/localization/en.json';
import more from '../../src/localization/en.more.json';
import { routes } from '../../src/screens/routes';
import { waitUntil } from '../helpers/runningApp';
import type { Phone } from './phoneProcess';

const texts = { ...en, ...more };

type Step = (phone: Phone) => Promise<unknown>;

const tap =
  (words: string): Step =>
  (phone) =>
    phone.tap(words);
const type =
  (label: string, text: string): Step =>
  (phone) =>
    phone.type(label, text);
const pick =
  (label: string, ...names: (string | RegExp)[]): Step =>
  (phone) =>
    phone.pick(label, ...names);

const COW = 'animalTypeId = 2';
const BULL = 'animalTypeId = 1';
const CALF = 'animalTypeId = 3';
const HEIFER = `${CALF} AND animalGenderId = 2`;
const BULL_CALF = `${CALF} AND animalGenderId = 1`;

/** How somebody records each kind: who takes it, and what is filled in. */
const forms: Record<ActivityKind, [who: string, ...Step[]]> = {
  pastureMovement: [`${COW} AND pasture <> 'Oak Ridge'`, pick('Movement To', 'Oak Ridge')],
  groupMovement: [COW, pick('Movement To', 'Dry Cows')],
  treatment: [
    COW,
    pick('Diagnosis', 'Foot Rot'),
    type('Dosage', '10 ml'),
    type('Treatment Cost', '40'),
  ],
  weightMeasurement: [COW, type('Current weight', '912.5')],
  castration: [BULL_CALF, pick('Castration Method', 'Banding')],
  weaning: [`${CALF} AND weaningDate IS NULL`, type('Weaning Weight', '412.5')],
  breeding: [
    `${COW} AND breedStatusName = 'Open'`,
    pick('Bull', /^[A-Z]+\d/),
    type('Breeding Cost', '1,250.5'),
  ],
  pregnancyCheck: [`${COW} AND breedStatusName = 'Exposed'`, tap('Pregnant')],
  calving: [
    `${COW} AND breedStatusName = 'Pregnant'`,
    pick('Birthing Ease', 'Easy Pull'),
    tap('Add Calf'),
    (phone) => phone.type('Ear Tag', `${phone.setup.os}1`),
    tap('Heifer'),
    tap('Save'),
    tap('No'),
    (phone) => phone.waitForText(/^Would you like to return/),
  ],
  yearling: [CALF, type('Yearling Weight', '700')],
  deadAnimal: [COW, pick('Cause of Death', 'Bloat')],
  sale: [COW, type('Sale Price', '301.5')],
  promoteToBull: [BULL_CALF],
  promoteToCow: [HEIFER],
  pastureMaintenance: ['', pick('Maintenance Type', 'Fence Repair')],
  recordHeat: [COW, pick('Behaviour Indicating Heat', 'Restlessness', 'Mounting others')],
  // Somebody is warned of it, and goes on.
  breedingSoundnessExam: [BULL, tap('Continue'), pick('Results', 'Deferred')],
  semenCollection: [
    BULL,
    pick('Container', 'Tank 1'),
    type('Volume of semen collected', '12.5'),
    type('Motility percentage', '80'),
  ],
  milkingSession: [
    COW,
    // The keypads of many languages have a comma for the decimal point.
    type('Milk Yield', '12,5'),
    type('Milk Consumed', '2'),
    pick('Equipment Used', 'By Hand'),
  ],
  feeding: [COW, pick('Feed Type', 'Alfalfa Hay'), type('Quantity Fed', '1250')],
  withdrawal: [COW, type('Withdrawal Period', '14')],
  vaccination: [COW, pick('Vaccine Name', 'BVD-IBR'), type('Vet Name', 'Dr Hill')],
  bodyConditionScore: [COW, pick('Body Condition Score', '4')],
  milkEvaluation: [COW, type('Milk Fat Percentage', '4.1'), tap('No')],
  observation: [
    COW,
    pick('Observation Type', 'Injury'),
    tap('Severe'),
    type('Detailed Description', 'Left hind'),
  ],
  replacementHeifer: [HEIFER],
};

export const allKinds = Object.keys(forms) as ActivityKind[];

export const saveActivity = (phone: Phone, kind: ActivityKind) =>
  phone.tap(kind === 'calving' ? 'Save' : 'Perform Activity');

/** No animal's menu offers them: tasks and places lead there. */
const LED_TO: ActivityKind[] = ['observation', 'withdrawal', 'pastureMaintenance'];

type Row = Record<string, unknown>;

interface Ranch {
  store: {
    getState(): { activity: { activityType: Row[] }; enums: { pastures: Row[] } };
  };
  herd(filters: object): Promise<Row[]>;
  open(screen: string, params?: object): void;
}

/** Runs inside the application. */
async function openFor({ screen, id, tag }: { screen: string; id: number; tag: string }) {
  const { store, herd, open } = (globalThis as never as { ranch: Ranch }).ranch;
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

const recorded = async (phone: Phone) => {
  const [row] = await phone.sql('SELECT count(*) AS count FROM batches');
  return Number(row?.count);
};

/** Opens the form of an activity for somebody who may take it, and fills it in. */
export async function fillInActivity(phone: Phone, kind: ActivityKind) {
  const [who, ...steps] = forms[kind];
  const { id, route, titleKey } = activityKinds[kind];
  // Two people who work at the same time begin at both ends of the herd.
  const order = phone.setup.os === 'ios' ? 'DESC' : 'ASC';
  const [animal] = await phone.sql(
    `SELECT visualId FROM animal WHERE ${who || 'TRUE'} AND animalStatusId = 1 AND NOT isDeleted
     ORDER BY visualId ${order} LIMIT 1`,
  );
  const isLedTo = LED_TO.includes(kind);
  const screen = isLedTo ? routes[route] : routes.ChooseActivity;
  await phone.evaluate(openFor, { screen, id, tag: String(animal?.visualId) });
  if (!isLedTo) {
    await phone.tap(new RegExp(`^${texts[titleKey]}( ?New)?$`));
    // The calving of one cow that is known to be in calf opens at once.
    if (kind !== 'calving') await phone.tap('Perform now');
  }
  for (const step of steps) await step(phone);
}

/** Records an activity, and comes back when it is stored. */
export async function recordActivity(phone: Phone, kind: ActivityKind) {
  const before = await recorded(phone);
  await fillInActivity(phone, kind);
  await saveActivity(phone, kind);
  await waitUntil(async () => (await recorded(phone)) > before);
  await phone.waitForText('Green Valley Dairy');
}
