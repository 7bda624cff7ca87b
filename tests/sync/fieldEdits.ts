import type { Animal, Pasture, Task } from '../../src/store/rows';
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
export async function saveAlone(record: string, save: () => Promise<unknown>): Promise<boolean> {
  const others = underWay.get(record) ?? new Set();
  underWay.set(record, others);
  const own = { isAlone: others.size === 0 };
  for (const other of others) other.isAlone = false;
  others.add(own);
  await save().finally(() => others.delete(own));
  return own.isAlone;
}

async function say(
  record: string,
  field: string,
  before: string | null,
  word: string,
  save: () => Promise<unknown>,
): Promise<void> {
  const about = `${record} ${field}`;
  said.set(about, [...(said.get(about) ?? [before ?? '']), word]);
  if (await saveAlone(record, save)) said.set(about, [word]);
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

/** What was said of records that are still there, and what stands there instead. */
export async function findLostEdits(phone: Phone): Promise<string[]> {
  const animals = (await phone.AnimalManager.all()).flatMap((row) =>
    row.isDeleted
      ? []
      : [
          [`animal ${row.sv_id} EID`, row.eid],
          [`animal ${row.sv_id} CATTLE_NAME`, row.name],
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
