import { createSeededRandom, type SeededRandom } from '../../backend/demo/seededRandom';
import type { ActivityKind } from '../../src/constants/activities';
import type { TaskLink } from '../../src/services/taskApiTypes';
import type { Task } from '../../src/store/recordTypes';
import type { Phone } from '../helpers/phone';
import {
  detectParallelSave,
  editAnimal,
  editGroups,
  editPasture,
  editTask,
  editWeight,
} from './fieldEdits';
import { addRandomActivity, pickListValue } from './randomActivities';

/** Something that a user was told was saved, by the name that the test has given it. */
export interface SavedRecord {
  kind: 'activity' | 'animal' | 'finance' | 'listValue' | 'place' | 'task';
  /** What it was called, one after the other. */
  names: string[];
  /** How many records it is. */
  count: number;
  /** Nobody was told whether the last of them was added, or deleted. */
  mayBeDeleted?: boolean;
}

/** Everybody on the ranch shares one memory of what was done. */
type RandomAction = (
  phone: Phone,
  random: SeededRandom,
  name: string,
  told: SavedRecord[],
) => Promise<void>;

const DONE = '2026-03-05T10:00:00.000Z';

const knownAs = (name: string, told: SavedRecord[]) =>
  told.find(({ names }) => names.includes(name));

const one = (kind: SavedRecord['kind'], name: string): SavedRecord => ({
  kind,
  names: [name],
  count: 1,
});

/** Rather the youngest: the back end may not know them yet. */
async function somebody(phone: Phone, random: SeededRandom) {
  const herd = (await phone.AnimalManager.all()).filter((animal) => !animal.isDeleted).slice(-4);
  return random.pickSome(herd, random.whole(1, 3));
}

const work =
  (kind?: ActivityKind): RandomAction =>
  async (phone, random, name, told) => {
    const herd = await somebody(phone, random);
    if (herd.length === 0) return;
    const count = await addRandomActivity(phone, random, name, herd, kind);
    told.push({ kind: 'activity', names: [name], count });
  };

/** Of somebody whom the back end may not know yet either; the first animals have no dam. */
const birth: RandomAction = async (phone, random, name, told) => {
  const [dam = { id: '', sv_id: 0, visualId: '' }] = await somebody(phone, random);
  const calf = phone.createNewbornCalf({ VISUAL_ID: name, TYPE: 3, STATUS: 1, BREED: 1 });
  await phone.database.write((writer) => phone.addNewbornCalves(writer, [calf], dam));
  told.push(one('animal', name));
};

/** Needs the back end, as the next two do. */
const register: RandomAction = async (phone, _random, name, told) => {
  const form = { ...phone.initialAnimalFormValues(), VISUAL_ID: name, TYPE: 4, BREED: 1 };
  await phone.store.dispatch(phone.addAnimal(form));
  told.push(one('animal', name));
};

/** Nobody knows whether the record is there until this is answered. */
async function addAnother(entry: SavedRecord, add: () => Promise<unknown>) {
  Object.assign(entry, { count: entry.count + 1, inDoubt: true });
  await add();
  entry.mayBeDeleted = undefined;
}

const syncNow = (phone: Phone) => phone.sync(phone.store.dispatch, false);

/** Two animals get the same ear tag. The first may be there although saving it has failed. */
const registerSameTag: RandomAction = async (phone, _random, name, told) => {
  const add = (EID: string) => {
    const form = { ...phone.initialAnimalFormValues(), VISUAL_ID: name, EID, TYPE: 4, BREED: 1 };
    return phone.store.dispatch(phone.addAnimal(form));
  };
  await add('1').catch(() => syncNow(phone));
  const herd = await phone.AnimalManager.all();
  if (!herd.some(({ visualId }) => visualId === name)) return;
  const entry = one('animal', name);
  told.push(entry);
  await addAnother(entry, () => add('2'));
};

async function onRecord(phone: Phone, random: SeededRandom) {
  const herd = await phone.AnimalManager.all();
  return random.pickOne(herd.filter(({ sv_id, isDeleted }) => sv_id > 0 && !isDeleted).slice(-6));
}

/** Work on the same animal may wait to be sent, here and there. */
const correct: RandomAction = async (phone, random, name, told) => {
  const animal = await onRecord(phone, random);
  const known = knownAs(animal.visualId ?? '', told);
  known?.names.push(name);
  const form = phone.initialAnimalFormValues(animal);
  const changed = known ? { VISUAL_ID: name } : { NOTES: name };
  await detectParallelSave(`animal ${animal.sv_id}`, () =>
    phone.store.dispatch(phone.updateAnimals(animal.sv_id, { ...form, ...changed }, animal)),
  );
};

const amend: RandomAction = async (phone, random, name) =>
  editAnimal(phone, await onRecord(phone, random), name);

const cull: RandomAction = async (phone, random) => {
  const animal = await onRecord(phone, random);
  await phone.store.dispatch(phone.deleteAnimal(animal.sv_id));
};

/** Lists of which an activity or a record may name what was just added. */
const GROWING = [
  'ActivityPurpose',
  'ActivityMedication',
  'ActivityVaccine',
  'DeathCause',
  'FinanceCustomer',
  'FinanceVendor',
  'SemenContainer',
] as const;

const addValue: RandomAction = async (phone, random, name, told) => {
  const kind = random.pickOne(GROWING);
  await phone.store.dispatch(phone.addNewCommonEnum(kind, name));
  told.push(one('listValue', name));
};

/** What only the owner may change. */
const ownersOnly =
  (deed: RandomAction): RandomAction =>
  async (phone, ...given) => {
    if (phone.store.getState().user.userInfo?.roleId === 1) await deed(phone, ...given);
  };

const renameValue = ownersOnly(async (phone, random, name, told) => {
  const { value } = await pickListValue(phone, random, 'ActivityPurpose');
  const known = told.find(({ names }) => names.includes(value?.name ?? ''));
  if (!value || !known) return;
  known.names.push(name);
  await phone.store.dispatch(phone.updateCommonEnum(value, name));
});

/** A deleted value stays where it is, for what names it. */
const deleteValue = ownersOnly(async (phone, random) => {
  const { value } = await pickListValue(phone, random, 'ActivityMedication');
  if (value?.isEditable) await phone.store.dispatch(phone.deleteCommonEnum(value));
});

/** Places are made and changed online only; whoever reads that it failed forgets about it. */
const placesOn = ({ store: { dispatch }, ...phone }: Phone) => [
  {
    all: phone.pastureList.get,
    add: (name: string): Promise<unknown> => dispatch(phone.addPasture({ name })),
    rename: (id: number, name: string): Promise<unknown> =>
      detectParallelSave(`pasture ${id}`, () => dispatch(phone.updatePasture(id, { name }))),
    remove: (id: number): Promise<unknown> => dispatch(phone.deletePasture(id)),
  },
  {
    all: phone.groupList.get,
    add: (name: string): Promise<unknown> => dispatch(phone.addCattleGroup(name)),
    rename: (id: number, name: string): Promise<unknown> =>
      dispatch(phone.updateCattleGroup(id, name)),
    remove: (id: number): Promise<unknown> => dispatch(phone.deleteGroup(id)),
  },
];

const settle: RandomAction = async (phone, random, name, told) => {
  await random.pickOne(placesOn(phone)).add(name);
  told.push(one('place', name));
};

/** A place gives up its name, and a new one takes it. */
const reusePlaceName: RandomAction = async (phone, random, name, told) => {
  const { all, add, rename } = random.pickOne(placesOn(phone));
  await add(name).catch(() => syncNow(phone));
  const places: { sv_id: number | null; name: string | null }[] = await all();
  const first = places.find((place) => place.name === name);
  if (!first) return;
  const entry = one('place', name);
  entry.names.push(`${name} before`);
  told.push(entry);
  await rename(first.sv_id ?? 0, `${name} before`);
  await addAnother(entry, () => add(name));
};

const renamePlace: RandomAction = async (phone, random, name, told) => {
  const { all, rename } = random.pickOne(placesOn(phone));
  const place = random.pickOne<{ sv_id: number | null; name: string | null }>(await all());
  knownAs(place.name ?? '', told)?.names.push(name);
  await rename(place.sv_id ?? 0, name);
};

const survey: RandomAction = async (phone, random, name) =>
  editPasture(phone, random.pickOne(await phone.pastureList.get()), name);

/** Refused as long as animals are in it; others may be on their way there. */
const deletePlace: RandomAction = async (phone, random) => {
  const { all, remove } = random.pickOne(placesOn(phone));
  const places: { sv_id: number | null }[] = await all();
  // Some place has to be left.
  if (places.length > 2) await remove(random.pickOne(places).sv_id ?? 0);
};

/** Once of each, or nobody could say how many are left. */
const deleteMoney: RandomAction = async (phone, random, _name, told) => {
  const known = (await phone.FinanceManager.all())
    .filter(({ isDeleted }) => !isDeleted)
    .map((record) => ({
      record,
      entry: knownAs(record.notes, told),
    }));
  const { record, entry } = random.pickOne(
    known.filter(({ entry }) => entry?.mayBeDeleted === undefined),
  );
  if (!entry) return;
  entry.mayBeDeleted = true;
  await phone.store.dispatch(phone.deleteFinance([record]));
  entry.count -= 1;
  entry.mayBeDeleted = false;
};

type Category = Awaited<ReturnType<Phone['getFinanceDetails']>>[number];

const expense = (
  phone: Phone,
  detail: Category | undefined,
  own: { amount: number; notes: string },
) => ({
  financeTypeId: 2,
  financeType: 'Expense',
  financeDetails: detail?.description ?? '',
  financeDetailId: detail?.sv_id ?? 0,
  financeDetailLocalId: detail?.sv_id ? '' : detail?.id,
  recordDate: DONE,
  paymentDate: DONE,
  administrator: phone.store.getState().user.userInfo?.fullName,
  ...own,
});

/** Both people buy the same on the same day. */
const spendAlike: RandomAction = async (phone, _random, _name, told) => {
  const detail = (await phone.getFinanceDetails(2)).find(({ sv_id }) => sv_id > 0);
  if (!detail) return;
  await phone.store.dispatch(
    phone.addNewFinance(expense(phone, detail, { amount: 5, notes: 'salt' })),
  );
  const known = knownAs('salt', told);
  if (known) known.count += 1;
  else told.push(one('finance', 'salt'));
};

/**
 * With a category of its own, now and then, and somebody to pay; or twice the same, which no field
 * tells apart.
 */
const spend: RandomAction = async (phone, random, name, told) => {
  const known = await phone.getFinanceDetails(2);
  const detail =
    known.length === 0 || random.happens(0.3)
      ? await phone.store.dispatch(phone.addFinanceDetail(name, 2))
      : random.pickOne(known);
  const { value: vendor } = await pickListValue(phone, random, 'FinanceVendor');
  const count = random.whole(1, 2);
  const amount = random.whole(1, 3);
  for (let at = 0; at < count; at++) {
    const to = {
      financeVendorId: vendor?.sv_id,
      financeVendorLocalId: vendor?.sv_id ? '' : vendor?.id,
    };
    await phone.store.dispatch(
      phone.addNewFinance(expense(phone, detail, { amount, notes: name, ...to })),
    );
  }
  told.push({ kind: 'finance', names: [name], count });
};

/** Due already, so that there is a notification, too. */
async function planned(phone: Phone, random: SeededRandom, name: string) {
  const animals = (await somebody(phone, random)).filter(({ sv_id }) => sv_id > 0);
  const about = [
    ...animals.map(({ sv_id }) => ['Cattle', sv_id]),
    ['ApplicationUser', 1],
    ['Pasture', 1],
  ];
  return {
    name,
    description: '',
    taskTypeId: 109,
    taskTypeDesc: '9',
    dueDate: DONE,
    remindMeDate: DONE,
    durationId: 1601,
    links: about.map(([entityName, entityId]) => ({ entityName, entityId })) as TaskLink[],
  };
}

const plan: RandomAction = async (phone, random, name, told) => {
  await phone.addTask(await planned(phone, random, name));
  told.push(one('task', name));
};

const withTask =
  (
    work: (
      phone: Phone,
      task: Task,
      random: SeededRandom,
      name: string,
      told: SavedRecord[],
    ) => Promise<void>,
  ): RandomAction =>
  async (phone, random, name, told) => {
    const tasks = await phone.getTasks();
    if (tasks.length > 0) await work(phone, random.pickOne(tasks), random, name, told);
  };

const planAnew = withTask(async (phone, task, random, name, told) => {
  knownAs(task.name, told)?.names.push(name);
  const { links, dueDate } = await planned(phone, random, name);
  await phone.editTask(task.id, { name, links, dueDate });
});

const note = withTask((phone, task, _random, name) => editTask(phone, task, name));

/** A task that shows twice after a lost answer is there until the second is deleted, too. */
const cancel = withTask(async (phone, task, _random, _name, told) => {
  const isTwin = (await phone.getTasks()).filter(({ name }) => name === task.name).length > 1;
  const known = knownAs(task.name, told);
  if (known) told.splice(told.indexOf(known), 1);
  await phone.deleteTask(task.id);
  if (known) told.push({ ...known, count: isTwin ? 1 : 0 });
});

/** The task as a whole, or what concerns one animal. */
const getDone = withTask(async (phone, { id }, random) => {
  if (random.happens(0.5)) return phone.completeTask(id);
  const [animal] = await somebody(phone, random);
  await phone.completeActivityTasksOfAnimals([{ sv_id: animal?.sv_id ?? 0 }], 9);
});

const readNotice: RandomAction = async (phone, random) => {
  const notices = await phone.NotificationManager.all();
  if (notices.length > 0) await phone.markNotificationRead(random.pickOne(notices).sv_id);
};

const choose = ownersOnly(async (phone, random) => {
  const chosen = (await phone.RanchPreferences.get())?.userPreferences ?? [];
  const units = random.pickOne(['1', '2']);
  const changed = chosen.map((one) =>
    one.fieldKey === 'WeightUnit' ? { ...one, fieldValue: units } : one,
  );
  if (chosen.length > 0) await phone.store.dispatch(phone.updateUserPreferences(changed));
});

/** What people do on their phones, with a connection or without. */
export const randomActions: RandomAction[] = [
  work('weaning'),
  work('weightMeasurement'),
  work('pastureMovement'),
  work('groupMovement'),
  ...Array(6).fill(work()),
  birth,
  birth,
  register,
  registerSameTag,
  work('sale'),
  editWeight,
  editWeight,
  editGroups,
  editGroups,
  correct,
  correct,
  amend,
  amend,
  cull,
  addValue,
  renameValue,
  deleteValue,
  spend,
  spendAlike,
  spendAlike,
  deleteMoney,
  deleteMoney,
  settle,
  reusePlaceName,
  renamePlace,
  survey,
  deletePlace,
  plan,
  plan,
  planAnew,
  note,
  cancel,
  getDone,
  readNotice,
  choose,
];

/**
 * Somebody has deleted the place into which animals were moved, and the back end refuses that: they
 * are moved elsewhere on the same day, and the refused record is history.
 */
export async function replaceRejectedMovements(phone: Phone): Promise<void> {
  for (const kind of ['pastureMovement', 'groupMovement'] as const) {
    for (const { animalLocalId, movementDate } of await phone.syncedActivityKindsByName[
      kind
    ].unsent()) {
      const herd = await phone.AnimalManager.byLocalIds([animalLocalId ?? '']);
      const day = new Date(movementDate ?? 0);
      if (herd.length > 0)
        await addRandomActivity(phone, createSeededRandom(1), 'elsewhere', herd, kind, day);
    }
  }
}
