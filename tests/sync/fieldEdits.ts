import type { SeededRandom } from '../../backend/demo/seededRandom';
import type { Animal, Pasture, Task } from '../../src/store/recordTypes';
import type { Phone } from '../helpers/phone';

// Fields that one person alone writes: what they said last has to stand, whoever else has saved the
// same record from a form that was opened before.

/** Several where nobody was told whether one was saved, or where somebody saved the record meanwhile. */
const said = new Map<string, (string | null)[]>();

/** The saves under way, by their record. */
const underWay = new Map<string, Set<{ isAlone: boolean }>>();

export function resetEdits() {
  said.clear();
  underWay.clear();
}

/** Tells whether nobody else saved the record within the same round trip: the later of two saves wins. */
export async function detectParallelSave(
  record: string,
  save: () => Promise<unknown>,
): Promise<boolean> {
  const others = underWay.get(record) ?? new Set();
  underWay.set(record, others);
  const own = { isAlone: others.size === 0 };
  for (const other of others) other.isAlone = false;
  others.add(own);
  await save().finally(() => others.delete(own));
  return own.isAlone;
}

/** Without `before`, others set the field, too, until this has been saved once. */
async function say(
  record: string,
  field: string,
  before: string | null | undefined,
  word: string,
  save: () => Promise<unknown>,
): Promise<void> {
  const about = `${record} ${field}`;
  const words = said.get(about) ?? (before === undefined ? undefined : [before ?? '']);
  if (words) said.set(about, [...words, word]);
  if (await detectParallelSave(record, save)) said.set(about, [word]);
}

const isOwner = ({ store }: Phone) => store.getState().user.userInfo?.roleId === 1;

/** The forms that were left open, by the hardware that shows them. */
const open = new WeakMap<object, { animal?: Animal; pasture?: Pasture }>();

function leftOpen(phone: Phone) {
  const forms = open.get(phone.hardware.current) ?? {};
  open.set(phone.hardware.current, forms);
  return forms;
}

/** Saves the form that was opened some time ago, and opens another one. */
export async function editAnimal(phone: Phone, next: Animal, word: string): Promise<void> {
  const forms = leftOpen(phone);
  const opened = forms.animal ?? next;
  forms.animal = next;
  const values = phone.initialAnimalFormValues(opened);
  const field = isOwner(phone) ? 'EID' : 'CATTLE_NAME';
  const form = { ...values, [field]: word };
  await say(`animal ${opened.sv_id}`, field, values[field] ?? '', word, () =>
    phone.store.dispatch(phone.updateAnimals(opened.sv_id, form, opened)),
  );
}

export async function editPasture(phone: Phone, next: Pasture, word: string): Promise<void> {
  const forms = leftOpen(phone);
  const opened = forms.pasture ?? next;
  forms.pasture = next;
  const { name, acres, description } = opened;
  const field = isOwner(phone) ? 'description' : 'acres';
  const said = isOwner(phone) ? word : word.replaceAll('.', '');
  const form = { name: name ?? '', acres, description: description ?? '', [field]: said };
  await say(`pasture ${opened.sv_id}`, field, opened[field], said, () =>
    phone.store.dispatch(phone.savePasture(form, opened)),
  );
}

/** Also offline. */
export async function editTask(phone: Phone, task: Task, word: string): Promise<void> {
  if (task.sv_id === 0 || !isOwner(phone)) return;
  await say(`task ${task.sv_id}`, 'description', task.description, word, () =>
    phone.editTask(task.id, { description: word }),
  );
}

/** Animals that only one of the two people weighs and groups. */
const ownAnimals = async (phone: Phone) =>
  (await phone.AnimalManager.all()).filter(
    ({ sv_id, isDeleted }) => sv_id > 0 && !isDeleted && isOwner(phone) === (sv_id % 2 === 0),
  );

function activityOn(phone: Phone, { id, sv_id }: Animal, date: Date) {
  const userId = phone.store.getState().user.userInfo?.id;
  if (!userId) throw new Error('Nobody is signed in');
  return {
    userId,
    activityType: '',
    activityDate: date,
    activityCreatedOn: new Date(),
    notes: '',
    animals: [{ id: sv_id, animalLocalId: id }],
  };
}

/** Corrects the weight of one day, later than all other weighings, and names any hour. */
export async function editWeight(phone: Phone, random: SeededRandom): Promise<void> {
  const animal = random.pickOne(await ownAnimals(phone));
  const weight = String(random.whole(700, 900));
  const date = new Date(2026, 2, 30, random.whole(6, 20));
  const activity = activityOn(phone, animal, date);
  await say(`animal ${animal.sv_id}`, 'weight', undefined, weight, () =>
    phone.syncedActivityKindsByName.weightMeasurement.add({
      ...activity,
      animals: activity.animals.map((one) => ({ ...one, date, weight })),
    }),
  );
}

const groupsOf = (animal?: Animal) => [...(animal?.multiGroupIds ?? [])].sort().join();

/** Moves an animal to a group, and puts it into a second one by its form before that was sent. */
export async function editGroups(phone: Phone, random: SeededRandom): Promise<void> {
  await phone.pullAnimals();
  const animal = random.pickOne(await ownAnimals(phone));
  const groups = (await phone.groupList.get()).map(({ sv_id }) => Number(sv_id));
  const [first, second] = random.pickSome(groups, 2);
  // The phone may know none yet.
  if (!first || !second) return;
  const record = `animal ${animal.sv_id}`;
  const noon = new Date(new Date().setHours(12, 0, 0, 0));
  const activity = activityOn(phone, animal, noon);
  const { groupMovement } = phone.syncedActivityKindsByName;
  await say(record, 'groups', undefined, String(first), () =>
    groupMovement.add({
      ...activity,
      movementDate: noon,
      groupId: first,
      groupName: '',
      purposeId: '',
      purposeName: '',
      contactId: 1,
      contactName: 'Sam Miller',
    }),
  );
  const moved = await phone.AnimalManager.byLocalId(animal.id);
  if (moved?.animalStatusId !== 1) return;
  const form = { ...phone.initialAnimalFormValues(moved), CATTLE_GROUPS: [first, second] };
  await say(record, 'groups', undefined, [first, second].sort().join(), () =>
    phone.store.dispatch(phone.updateAnimals(animal.sv_id, form, moved)),
  );
  // The back end has refused the movement: nobody knows when it will take effect.
  const waiting = await groupMovement.unsent();
  if (waiting.some(({ animalLocalId }) => animalLocalId === animal.id))
    said.delete(`${record} groups`);
}

/** What was said of records that are still there, and what stands there instead. */
export async function findLostEdits(phone: Phone): Promise<string[]> {
  const groups = (await phone.groupList.get()).map(({ sv_id }) => String(sv_id));
  /** Who was in a group that has been deleted was moved elsewhere. */
  const mayHaveMoved = (about: string) =>
    (said.get(about) ?? []).some((word) =>
      word?.split(',').some((id) => id && !groups.includes(id)),
    );
  const animals = (await phone.AnimalManager.all()).flatMap((row) =>
    row.isDeleted
      ? []
      : [
          [`animal ${row.sv_id} EID`, row.eid],
          [`animal ${row.sv_id} CATTLE_NAME`, row.name],
          [`animal ${row.sv_id} weight`, String(row.weight)],
          ...(row.animalStatusId !== 1 || mayHaveMoved(`animal ${row.sv_id} groups`)
            ? []
            : [[`animal ${row.sv_id} groups`, groupsOf(row)]]),
        ],
  );
  const pastures = (await phone.pastureList.get()).flatMap((row) => [
    [`pasture ${row.sv_id} description`, row.description],
    [`pasture ${row.sv_id} acres`, row.acres],
  ]);
  const tasks = (await phone.getTasks()).map((row) => [
    `task ${row.sv_id} description`,
    row.description,
  ]);
  return [...animals, ...pastures, ...tasks].flatMap(([about, now]) => {
    const words = said.get(about ?? '');
    return words && !words.includes(now ?? '')
      ? [`${about}: said ${words.join(' or ')}, is ${now}`]
      : [];
  });
}
