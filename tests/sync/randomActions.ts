import { addMonths } from 'date-fns/addMonths';
import { createSeededRandom, type SeededRandom } from '../../backend/demo/seededRandom';
import type { ActivityKind } from '../../src/constants/activityKinds';
import type { TaskLink } from '../../src/services/taskApiTypes';
import type { ListValue, Task } from '../../src/store/recordTypes';
import type { Phone } from '../helpers/phone';
import {
  editGroupsOfAnimal,
  editTask,
  isOwnersPhone,
  recordNewestWeight,
  saveAndCheckNoParallelSave,
} from './editFieldsAndFindLostEdits';
import { addRandomActivity, pickListValue } from './randomActivities';
import { editAnimal, editPasture } from './saveOutdatedForms';

/**
 * One or more records that the app has reported as saved. The test finds them by the names that it
 * gave them.
 */
export interface SavedRecord {
  kind: 'activity' | 'animal' | 'finance' | 'listValue' | 'place' | 'task';
  /** The names of these records. A record that the test has renamed also keeps its old name here. */
  names: string[];
  /** Number of records that must exist with a name from the list `names`. */
  count: number;
  /**
   * True while it is unknown whether one of the records was deleted, because the server's response
   * is missing. False after the app has confirmed the deletion.
   */
  mayBeDeleted?: boolean;
}

/**
 * A random action of a user. All users of a test share the list `savedRecords`, and the action
 * updates it.
 */
type RandomAction = (
  phone: Phone,
  random: SeededRandom,
  name: string,
  savedRecords: SavedRecord[],
) => Promise<void>;

const PAST_DATE = '2026-03-05T10:00:00.000Z';

const findSavedRecord = (name: string, savedRecords: SavedRecord[]) =>
  savedRecords.find(({ names }) => names.includes(name));

const createSavedRecord = (kind: SavedRecord['kind'], name: string): SavedRecord => ({
  kind,
  names: [name],
  count: 1,
});

/** Picks up to three of the newest animals. The server may not have received them yet. */
async function pickAnimals(phone: Phone, random: SeededRandom) {
  const animals = (await phone.AnimalManager.all()).filter((animal) => !animal.isDeleted).slice(-4);
  return random.pickSome(animals, random.whole(1, 3));
}

const recordActivity =
  (kind?: ActivityKind): RandomAction =>
  async (phone, random, name, savedRecords) => {
    const animals = await pickAnimals(phone, random);
    if (animals.length === 0) return;
    const count = await addRandomActivity(phone, random, name, animals, kind);
    savedRecords.push({ kind: 'activity', names: [name], count });
  };

/**
 * Adds a newborn calf. The server may not have received its dam yet. If the phone has no animals,
 * the calf has no dam.
 */
const recordBirth: RandomAction = async (phone, random, name, savedRecords) => {
  const [dam = { id: '', sv_id: 0, visualId: '' }] = await pickAnimals(phone, random);
  const calf = phone.assignLocalIdToCalf({ VISUAL_ID: name, TYPE: 3, STATUS: 1, BREED: 1 });
  await phone.database.write((writer) => phone.addNewbornCalves(writer, [calf], dam));
  savedRecords.push(createSavedRecord('animal', name));
};

/**
 * Registers a new pregnant cow with the animal form, which works only online. Other actions then
 * record activities that were done before.
 */
const registerAnimal: RandomAction = async (phone, _random, name, savedRecords) => {
  const form = {
    ...phone.initialAnimalFormValues(),
    VISUAL_ID: name,
    TYPE: 2,
    BREED: 1,
    BREEDING_STATUS: 3,
    EXPECTED_CALVING_DATE: addMonths(new Date(), 2),
  };
  await phone.store.dispatch(phone.addAnimal(form));
  savedRecords.push(createSavedRecord('animal', name));
};

/**
 * Adds a second record with the same name, and expects one record more with this name. While the
 * request is running, the test accepts both numbers of records.
 */
async function addSecondRecord(entry: SavedRecord, add: () => Promise<unknown>) {
  Object.assign(entry, { count: entry.count + 1, mayBeDeleted: true });
  await add();
  entry.mayBeDeleted = undefined;
}

const syncNow = (phone: Phone) => phone.sync(phone.store.dispatch, false);

/**
 * Registers two animals with the same ear tag. If saving the first one fails, the server may have
 * stored it anyway, so the app syncs to find out.
 */
const registerTwoWithSameTag: RandomAction = async (phone, _random, name, savedRecords) => {
  const add = (EID: string) => {
    const form = { ...phone.initialAnimalFormValues(), VISUAL_ID: name, EID, TYPE: 4, BREED: 1 };
    return phone.store.dispatch(phone.addAnimal(form));
  };
  await add('1').catch(() => syncNow(phone));
  const animals = await phone.AnimalManager.all();
  if (!animals.some(({ visualId }) => visualId === name)) return;
  const entry = createSavedRecord('animal', name);
  savedRecords.push(entry);
  await addSecondRecord(entry, () => add('2'));
};

async function pickAnimalOnServer(phone: Phone, random: SeededRandom) {
  const animals = await phone.AnimalManager.all();
  return random.pickOne(
    animals.filter(({ sv_id, isDeleted }) => sv_id > 0 && !isDeleted).slice(-6),
  );
}

/**
 * Changes the ear tag or the notes of an animal. Both phones may still have unsent activities with
 * this animal.
 */
const correctAnimal: RandomAction = async (phone, random, name, savedRecords) => {
  const animal = await pickAnimalOnServer(phone, random);
  const savedRecord = findSavedRecord(animal.visualId ?? '', savedRecords);
  savedRecord?.names.push(name);
  const form = phone.initialAnimalFormValues(animal);
  const changed = savedRecord ? { VISUAL_ID: name } : { NOTES: name };
  await saveAndCheckNoParallelSave(`animal ${animal.sv_id}`, () =>
    phone.store.dispatch(phone.updateAnimals(animal.sv_id, { ...form, ...changed }, animal)),
  );
};

const saveOldAnimalForm: RandomAction = async (phone, random, name) =>
  editAnimal(phone, await pickAnimalOnServer(phone, random), name);

const removeAnimal: RandomAction = async (phone, random) => {
  const animal = await pickAnimalOnServer(phone, random);
  await phone.store.dispatch(phone.deleteAnimal(animal.sv_id));
};

/**
 * Lists to which users can add values. Activities and finance records can refer to the new values.
 */
const EXTENDABLE_LISTS = [
  'ActivityPurpose',
  'ActivityMedication',
  'ActivityVaccine',
  'DeathCause',
  'FinanceCustomer',
  'FinanceVendor',
  'SemenContainer',
] as const;

const addListValue: RandomAction = async (phone, random, name, savedRecords) => {
  const kind = random.pickOne(EXTENDABLE_LISTS);
  await phone.store.dispatch(phone.addNewCommonEnum(kind, name));
  savedRecords.push(createSavedRecord('listValue', name));
};

/**
 * Returns an action that does nothing unless the user is the owner, because workers lack the
 * permission.
 */
const onlyAsOwner =
  (action: RandomAction): RandomAction =>
  async (phone, ...args) => {
    if (isOwnersPhone(phone)) await action(phone, ...args);
  };

/**
 * Changes a list value and expects that it never gets its old name back. The change works offline,
 * so it is certain as soon as `change` has ended.
 */
async function replaceName(savedRecord: SavedRecord, name: string, change: () => Promise<unknown>) {
  savedRecord.names.push(name);
  await change();
  savedRecord.names.splice(0, savedRecord.names.indexOf(name));
}

const renameListValue = onlyAsOwner(async (phone, random, name, savedRecords) => {
  const { value } = await pickListValue(phone, random, 'ActivityPurpose');
  const savedRecord = findSavedRecord(value?.name ?? '', savedRecords);
  if (!value || !savedRecord) return;
  await replaceName(savedRecord, name, () =>
    phone.store.dispatch(phone.updateCommonEnum(value, name)),
  );
});

/** Deletes a list value and expects that it never comes back. The deletion works offline, too. */
async function deleteValue(phone: Phone, value: ListValue, savedRecord: SavedRecord) {
  savedRecord.mayBeDeleted = true;
  await phone.store.dispatch(phone.deleteCommonEnum(value));
  Object.assign(savedRecord, { count: 0, mayBeDeleted: false });
}

/** Deletes a medication from its list. Activities that refer to the medication keep it. */
const deleteListValue = onlyAsOwner(async (phone, random, _name, savedRecords) => {
  const { value } = await pickListValue(phone, random, 'ActivityMedication');
  const savedRecord = findSavedRecord(value?.name ?? '', savedRecords);
  if (value && savedRecord) await deleteValue(phone, value, savedRecord);
});

/**
 * Adds a list value, sends it, and then renames or deletes it. The response to the new value may
 * have been lost.
 */
const changeNewListValue = onlyAsOwner(async (phone, random, name, savedRecords) => {
  const { dispatch } = phone.store;
  // No other action deletes purposes or renames medications.
  const isRenamed = random.happens(0.5);
  const kind = isRenamed ? 'ActivityPurpose' : 'ActivityMedication';
  const { added } = await dispatch(phone.addNewCommonEnum(kind, name));
  const savedRecord = createSavedRecord('listValue', name);
  savedRecords.push(savedRecord);
  await phone.pushUnsentRecords();
  if (!isRenamed) return deleteValue(phone, added, savedRecord);
  const newName = `${name} renamed`;
  await replaceName(savedRecord, newName, () => dispatch(phone.updateCommonEnum(added, newName)));
});

/**
 * Returns functions that list, add, rename and delete pastures, and the same functions for groups.
 * The changes work only online, and the app does not repeat them if they fail.
 */
const getPlaceTypes = ({ store: { dispatch }, ...phone }: Phone) => [
  {
    all: phone.pastureList.get,
    add: (name: string): Promise<unknown> => dispatch(phone.addPasture({ name })),
    rename: (id: number, name: string): Promise<unknown> =>
      saveAndCheckNoParallelSave(`pasture ${id}`, () =>
        dispatch(phone.updatePasture(id, { name })),
      ),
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

const addPlace: RandomAction = async (phone, random, name, savedRecords) => {
  await random.pickOne(getPlaceTypes(phone)).add(name);
  savedRecords.push(createSavedRecord('place', name));
};

/** Renames a pasture or group, and then adds a new pasture or group with the old name. */
const reusePlaceName: RandomAction = async (phone, random, name, savedRecords) => {
  const { all, add, rename } = random.pickOne(getPlaceTypes(phone));
  await add(name).catch(() => syncNow(phone));
  const places: { sv_id: number | null; name: string | null }[] = await all();
  const oldPlace = places.find((place) => place.name === name);
  if (!oldPlace) return;
  const entry = createSavedRecord('place', name);
  entry.names.push(`${name} before`);
  savedRecords.push(entry);
  await rename(oldPlace.sv_id ?? 0, `${name} before`);
  await addSecondRecord(entry, () => add(name));
};

const renamePlace: RandomAction = async (phone, random, name, savedRecords) => {
  const { all, rename } = random.pickOne(getPlaceTypes(phone));
  const place = random.pickOne<{ sv_id: number | null; name: string | null }>(await all());
  findSavedRecord(place.name ?? '', savedRecords)?.names.push(name);
  await rename(place.sv_id ?? 0, name);
};

const saveOldPastureForm: RandomAction = async (phone, random, name) =>
  editPasture(phone, random.pickOne(await phone.pastureList.get()), name);

/**
 * Deletes a pasture or group. The server rejects the deletion if the pasture or group contains
 * animals. Other phones may still have unsent movements into the deleted pasture or group.
 */
const deletePlace: RandomAction = async (phone, random) => {
  const { all, remove } = random.pickOne(getPlaceTypes(phone));
  const places: { sv_id: number | null }[] = await all();
  // Keeps at least two pastures and two groups, because other actions need them.
  if (places.length > 2) await remove(random.pickOne(places).sv_id ?? 0);
};

/**
 * Deletes a finance record. If several records have the same notes, deletes only one of them,
 * because otherwise the test would not know how many records must remain.
 */
const deleteFinanceRecord: RandomAction = async (phone, random, _name, savedRecords) => {
  const financeRecords = (await phone.FinanceManager.all())
    .filter(({ isDeleted }) => !isDeleted)
    .map((record) => ({
      record,
      entry: findSavedRecord(record.notes, savedRecords),
    }));
  const { record, entry } = random.pickOne(
    financeRecords.filter(({ entry }) => entry?.mayBeDeleted === undefined),
  );
  if (!entry) return;
  entry.mayBeDeleted = true;
  await phone.store.dispatch(phone.deleteFinance([record]));
  entry.count -= 1;
  entry.mayBeDeleted = false;
};

type FinanceCategory = Awaited<ReturnType<Phone['getFinanceDetails']>>[number];

const createExpense = (
  phone: Phone,
  category: FinanceCategory | undefined,
  fields: { amount: number; notes: string },
) => ({
  financeTypeId: 2,
  financeType: 'Expense',
  financeDetails: category?.description ?? '',
  financeDetailId: category?.sv_id ?? 0,
  financeDetailLocalId: category?.sv_id ? '' : category?.id,
  recordDate: PAST_DATE,
  paymentDate: PAST_DATE,
  administrator: phone.store.getState().user.userInfo?.fullName,
  ...fields,
});

/** Adds the same expense on the same day each time, so both users create identical records. */
const addSameExpense: RandomAction = async (phone, _random, _name, savedRecords) => {
  const category = (await phone.getFinanceDetails(2)).find(({ sv_id }) => sv_id > 0);
  if (!category) return;
  await phone.store.dispatch(
    phone.addNewFinance(createExpense(phone, category, { amount: 5, notes: 'salt' })),
  );
  const savedRecord = findSavedRecord('salt', savedRecords);
  if (savedRecord) savedRecord.count += 1;
  else savedRecords.push(createSavedRecord('finance', 'salt'));
};

/** Adds one expense or two identical ones. Some of them get a new category. */
const addExpenses: RandomAction = async (phone, random, name, savedRecords) => {
  const categories = await phone.getFinanceDetails(2);
  const category =
    categories.length === 0 || random.happens(0.3)
      ? await phone.store.dispatch(phone.addFinanceDetail(name, 2))
      : random.pickOne(categories);
  const { value: vendor } = await pickListValue(phone, random, 'FinanceVendor');
  const count = random.whole(1, 2);
  const amount = random.whole(1, 3);
  for (let at = 0; at < count; at++) {
    const vendorFields = {
      financeVendorId: vendor?.sv_id,
      financeVendorLocalId: vendor?.sv_id ? '' : vendor?.id,
    };
    await phone.store.dispatch(
      phone.addNewFinance(createExpense(phone, category, { amount, notes: name, ...vendorFields })),
    );
  }
  savedRecords.push({ kind: 'finance', names: [name], count });
};

/**
 * Returns the fields of a new task. Its due date is in the past, so the server also creates a
 * notification.
 */
async function createTaskFields(phone: Phone, random: SeededRandom, name: string) {
  const animals = (await pickAnimals(phone, random)).filter(({ sv_id }) => sv_id > 0);
  const linkedRecords = [
    ...animals.map(({ sv_id }) => ['Cattle', sv_id]),
    ['ApplicationUser', 1],
    ['Pasture', 1],
  ];
  return {
    name,
    description: '',
    taskTypeId: 109,
    taskTypeDesc: '9',
    dueDate: PAST_DATE,
    remindMeDate: PAST_DATE,
    durationId: 1601,
    links: linkedRecords.map(([entityName, entityId]) => ({ entityName, entityId })) as TaskLink[],
  };
}

const addTask: RandomAction = async (phone, random, name, savedRecords) => {
  await phone.addTask(await createTaskFields(phone, random, name));
  savedRecords.push(createSavedRecord('task', name));
};

const withTask =
  (
    action: (
      phone: Phone,
      task: Task,
      random: SeededRandom,
      name: string,
      savedRecords: SavedRecord[],
    ) => Promise<void>,
  ): RandomAction =>
  async (phone, random, name, savedRecords) => {
    const tasks = await phone.getTasks();
    if (tasks.length > 0) await action(phone, random.pickOne(tasks), random, name, savedRecords);
  };

const changeTask = withTask(async (phone, task, random, name, savedRecords) => {
  findSavedRecord(task.name, savedRecords)?.names.push(name);
  const { links, dueDate } = await createTaskFields(phone, random, name);
  await phone.editTask(task.id, { name, links, dueDate });
});

const changeTaskDescription = withTask((phone, task, _random, name) => editTask(phone, task, name));

/**
 * Deletes a task. If the task exists twice because the response to a request was lost, the second
 * task remains, unless a sync has merged the two just before the deletion.
 */
async function removeTask(phone: Phone, task: Task, savedRecords: SavedRecord[]) {
  const countSame = async () =>
    (await phone.getTasks()).filter(({ name }) => name === task.name).length;
  const isDuplicated = (await countSame()) > 1;
  const savedRecord = findSavedRecord(task.name, savedRecords);
  if (savedRecord) savedRecords.splice(savedRecords.indexOf(savedRecord), 1);
  await phone.deleteTask(task.id);
  const count = isDuplicated ? await countSame() : 0;
  if (savedRecord) savedRecords.push({ ...savedRecord, count });
}

const deleteTask = withTask((phone, task, _random, _name, savedRecords) =>
  removeTask(phone, task, savedRecords),
);

/** Adds a task, sends it, and then deletes it. The response to the new task may have been lost. */
const deleteNewTask: RandomAction = async (phone, random, name, savedRecords) => {
  await addTask(phone, random, name, savedRecords);
  await phone.pushUnsentRecords();
  const task = (await phone.getTasks()).find((task) => task.name === name);
  if (task) await removeTask(phone, task, savedRecords);
};

/** Completes a whole task, or marks one animal as done in the tasks that contain this animal. */
const completeTask = withTask(async (phone, { id }, random) => {
  if (random.happens(0.5)) return phone.completeTask(id);
  const [animal] = await pickAnimals(phone, random);
  await phone.completeActivityTasksOfAnimals([{ sv_id: animal?.sv_id ?? 0 }], 9);
});

const readNotification: RandomAction = async (phone, random) => {
  const notifications = await phone.NotificationManager.all();
  if (notifications.length > 0)
    await phone.markNotificationRead(random.pickOne(notifications).sv_id);
};

const changeWeightUnit = onlyAsOwner(async (phone, random) => {
  const preferences = (await phone.RanchPreferences.get())?.userPreferences ?? [];
  const weightUnit = random.pickOne(['1', '2']);
  const changed = preferences.map((preference) =>
    preference.fieldKey === 'WeightUnit' ? { ...preference, fieldValue: weightUnit } : preference,
  );
  if (preferences.length > 0) await phone.store.dispatch(phone.updateUserPreferences(changed));
});

/** All random actions of the users. Actions that are listed several times are picked more often. */
export const randomActions: RandomAction[] = [
  recordActivity('weaning'),
  recordActivity('weightMeasurement'),
  recordActivity('pastureMovement'),
  recordActivity('groupMovement'),
  ...Array(6).fill(recordActivity()),
  recordBirth,
  recordBirth,
  registerAnimal,
  registerTwoWithSameTag,
  recordActivity('sale'),
  recordNewestWeight,
  recordNewestWeight,
  editGroupsOfAnimal,
  editGroupsOfAnimal,
  correctAnimal,
  correctAnimal,
  saveOldAnimalForm,
  saveOldAnimalForm,
  removeAnimal,
  addListValue,
  renameListValue,
  deleteListValue,
  changeNewListValue,
  changeNewListValue,
  addExpenses,
  addSameExpense,
  addSameExpense,
  deleteFinanceRecord,
  deleteFinanceRecord,
  addPlace,
  reusePlaceName,
  renamePlace,
  saveOldPastureForm,
  deletePlace,
  addTask,
  addTask,
  changeTask,
  changeTaskDescription,
  deleteTask,
  deleteNewTask,
  completeTask,
  readNotification,
  changeWeightUnit,
];

/**
 * Helps with movements that the server rejects because another user has deleted the pasture or
 * group: records a second movement on the same day, to a pasture or group that exists. The server
 * then accepts the first movement, too, because the second one overrides it.
 */
export async function addValidMovementsAfterRejected(phone: Phone): Promise<void> {
  for (const kind of ['pastureMovement', 'groupMovement'] as const) {
    for (const { animalLocalId, movementDate } of await phone.syncedActivityKindsByName[
      kind
    ].unsent()) {
      const animals = await phone.AnimalManager.byLocalIds([animalLocalId ?? '']);
      const day = new Date(movementDate ?? 0);
      if (animals.length > 0)
        await addRandomActivity(phone, createSeededRandom(1), 'elsewhere', animals, kind, day);
    }
  }
}
