import type { Chance } from '../../backend/demo/random';
import { activityKinds } from '../../src/constants/activities';
import type { ListKind } from '../../src/constants/listKinds';
import type { TaskLink } from '../../src/services/taskRecords';
import type { Task } from '../../src/store/rows';
import type { Phone } from '../phone';

/** Something that a user was told was saved, by the name that the test has given it. */
export interface Told {
  kind: 'activity' | 'animal' | 'finance' | 'listValue' | 'task';
  /** What it was called, one after the other. */
  names: string[];
  /** How many records it is. */
  count: number;
}

/** Everybody on the ranch shares one memory of what was done. */
type Deed = (phone: Phone, luck: Chance, name: string, told: Told[]) => Promise<void>;

const DONE = '2026-03-05T10:00:00.000Z';

const one = (kind: Told['kind'], name: string): Told => ({ kind, names: [name], count: 1 });

/** Rather the youngest: the back end may not know them yet. */
async function somebody(phone: Phone, luck: Chance) {
  const herd = (await phone.AnimalManager.all()).filter((animal) => !animal.isDeleted).slice(-4);
  return luck.some(herd, luck.whole(1, 3)).map((animal) => ({
    id: animal.sv_id,
    animalLocalId: animal.id,
    visualId: animal.visualId,
    date: DONE,
    weight: String(luck.whole(300, 600)),
  }));
}

/** A value of a list as activities name it: by the back end's number, or by its local id. */
async function chosen(phone: Phone, luck: Chance, kind: ListKind) {
  const values = (await phone.getEnumData(kind)).filter(({ isDelete }) => !isDelete);
  const value = values.length > 0 ? luck.one(values) : undefined;
  return { value, id: value && (value.sv_id || value.id) };
}

type Kinds = Phone['kindsByName'];
type Save<Kind extends keyof Kinds> = Parameters<Kinds[Kind]['add']>[0];

const perform =
  <Kind extends 'weaning' | 'weightMeasurement' | 'pastureMovement' | 'treatment'>(
    kind: Kind,
    own: (phone: Phone, luck: Chance, name: string) => Promise<object>,
  ): Deed =>
  async (phone, luck, name, told) => {
    const animals = await somebody(phone, luck);
    if (animals.length === 0) return;
    const activity = {
      userId: 1,
      activityType: activityKinds[kind].name,
      activityDate: DONE,
      activityCreatedOn: DONE,
      notes: name,
      animals,
      ...(await own(phone, luck, name)),
    };
    await phone.kindsByName[kind].add(activity as Save<Kind> as never);
    told.push({ kind: 'activity', names: [name], count: animals.length });
  };

const weighed = async () => ({});

const move = perform('pastureMovement', async (phone, luck) => {
  const { value, id } = await chosen(phone, luck, 'ActivityPurpose');
  const pastures = await phone.pastureList.get();
  const to = pastures.length > 0 ? luck.one(pastures) : { sv_id: 1, name: 'Creek Meadow' };
  return {
    movementDate: DONE,
    pastureId: to.sv_id,
    pastureName: to.name,
    purposeId: id ? String(id) : '',
    purposeName: value?.name ?? '',
    contactId: 1,
    contactName: 'Sam Miller',
  };
});

const treat = perform('treatment', async (phone, luck, name) => ({
  movementDate: DONE,
  formDataKey: 'TreatmentActivityForm',
  activityFormData: [
    { dataKey: 'ActivityDate', dataValue: DONE },
    {
      dataKey: 'ActivityMedicationId',
      dataValue: (await chosen(phone, luck, 'ActivityMedication')).id ?? null,
    },
    { dataKey: 'Notes', dataValue: name },
  ],
}));

const birth: Deed = async (phone, _luck, name, told) => {
  await phone.store.dispatch(
    phone.addNewAnimal({ visualId: name, animalTypeId: 3, animalStatusId: 1, breedId: 1 }),
  );
  told.push(one('animal', name));
};

const addValue: Deed = async (phone, luck, name, told) => {
  const kind = luck.one(['ActivityPurpose', 'ActivityMedication', 'FinanceVendor'] as const);
  await phone.store.dispatch(phone.addNewCommonEnum(kind, name));
  told.push(one('listValue', name));
};

const renameValue: Deed = async (phone, luck, name, told) => {
  const { value } = await chosen(phone, luck, 'ActivityPurpose');
  const known = told.find(({ names }) => names.includes(value?.name ?? ''));
  if (!value || !known) return;
  known.names.push(name);
  await phone.store.dispatch(phone.updateCommonEnum(value, name));
};

/** A deleted value and a deleted record stay where they are, for what names them. */
const deleteValue: Deed = async (phone, luck) => {
  const { value } = await chosen(phone, luck, 'ActivityMedication');
  if (value?.isEditable) await phone.store.dispatch(phone.deleteCommonEnum(value));
};

const deleteMoney: Deed = async (phone, luck) => {
  const sent = (await phone.getAllFinanceList()).filter(({ sv_id }) => sv_id > 0);
  if (sent.length > 0) await phone.store.dispatch(phone.deleteFinance([luck.one(sent)]));
};

/**
 * With a category of its own, now and then, and somebody to pay; or twice the same, which no field
 * tells apart.
 */
const spend: Deed = async (phone, luck, name, told) => {
  const known = await phone.getFinanceDetails(2);
  const detail =
    known.length === 0 || luck.happens(0.3)
      ? await phone.store.dispatch(phone.addFinanceDetail(name, 2))
      : luck.one(known);
  const { value: vendor } = await chosen(phone, luck, 'FinanceVendor');
  const count = luck.whole(1, 2);
  const amount = luck.whole(1, 3);
  for (let at = 0; at < count; at++) {
    await phone.store.dispatch(
      phone.addNewFinance({
        amount,
        financeTypeId: 2,
        financeType: 'Expense',
        financeDetails: detail?.description ?? '',
        financeDetailId: detail?.sv_id ?? 0,
        financeDetailLocalId: detail?.sv_id ? '' : detail?.id,
        notes: name,
        recordDate: DONE,
        paymentDate: DONE,
        administrator: 'Sam Miller',
        financeVendorId: vendor?.sv_id,
        financeVendorLocalId: vendor?.sv_id ? '' : vendor?.id,
      }),
    );
  }
  told.push({ kind: 'finance', names: [name], count });
};

/** Due already, so that there is a notification, too. */
async function planned(phone: Phone, luck: Chance, name: string) {
  const animals = (await somebody(phone, luck)).filter(({ id }) => id > 0);
  const about = [
    ...animals.map(({ id }) => ['Cattle', id]),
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

const plan: Deed = async (phone, luck, name, told) => {
  await phone.addTask(await planned(phone, luck, name));
  told.push(one('task', name));
};

const withTask =
  (
    work: (phone: Phone, task: Task, luck: Chance, name: string, told: Told[]) => Promise<void>,
  ): Deed =>
  async (phone, luck, name, told) => {
    const tasks = await phone.getTasks();
    if (tasks.length > 0) await work(phone, luck.one(tasks), luck, name, told);
  };

const knownAs = (name: string, told: Told[]) => told.find(({ names }) => names.includes(name));

const planAnew = withTask(async (phone, task, luck, name, told) => {
  knownAs(task.name, told)?.names.push(name);
  await phone.editTask(task.id, await planned(phone, luck, name));
});

/** A task that shows twice after a lost answer is there until the second is deleted, too. */
const cancel = withTask(async (phone, task, _luck, _name, told) => {
  const known = knownAs(task.name, told);
  const isTwin = (await phone.getTasks()).filter(({ name }) => name === task.name).length > 1;
  if (known) told.splice(told.indexOf(known), 1);
  await phone.deleteTask(task.id);
  if (known) told.push({ ...known, count: isTwin ? 1 : 0 });
});

/** The task as a whole, or what concerns one animal. */
const getDone = withTask(async (phone, { id }, luck) => {
  if (luck.happens(0.5)) return phone.finishTask(id);
  const [animal] = await somebody(phone, luck);
  await phone.finishTracked([{ sv_id: animal?.id ?? 0 }], 9);
});

const readNotice: Deed = async (phone, luck) => {
  const notices = await phone.NotificationManager.all();
  if (notices.length > 0)
    await phone.store.dispatch(phone.readNotification(luck.one(notices).sv_id));
};

const choose: Deed = async (phone, luck) => {
  const chosen = (await phone.RanchPreferences.get())?.userPreferences ?? [];
  const units = luck.one(['1', '2']);
  const changed = chosen.map((one) =>
    one.fieldKey === 'WeightUnit' ? { ...one, fieldValue: units } : one,
  );
  if (chosen.length > 0) await phone.store.dispatch(phone.updateUserPreferences(changed));
};

/** What people do on their phones, with a connection or without. */
export const deeds: Deed[] = [
  perform('weaning', weighed),
  perform('weightMeasurement', weighed),
  move,
  treat,
  birth,
  birth,
  addValue,
  renameValue,
  deleteValue,
  spend,
  spend,
  deleteMoney,
  plan,
  plan,
  planAnew,
  cancel,
  getDone,
  readNotice,
  choose,
];
