import type { Animal, Pasture, Task } from '../../src/store/rows';
import type { Phone } from '../phone';

// Fields that one person alone writes: what they said last has to stand, whoever else has saved the
// same record from a form that was opened before.

interface Said {
  /** Several where nobody was told whether one was saved. */
  words: (string | null)[];
  /** How many are being saved at this moment: then nobody knows which comes last. */
  underWay: number;
}

const said = new Map<string, Said>();

export const forgetWords = () => said.clear();

async function say(
  about: string,
  before: string | null,
  word: string,
  save: () => Promise<unknown>,
): Promise<void> {
  const entry = said.get(about) ?? { words: [before ?? ''], underWay: 0 };
  said.set(about, entry);
  entry.words.push(word);
  entry.underWay += 1;
  const isAlone = entry.underWay === 1;
  await save().finally(() => {
    entry.underWay -= 1;
  });
  if (isAlone && entry.underWay === 0) entry.words = [word];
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
export async function amendAnimal(phone: Phone, next: Animal, word: string): Promise<void> {
  const forms = leftOpen(phone);
  const opened = forms.animal ?? next;
  forms.animal = next;
  const values = phone.initialAnimalFormValues(opened);
  const field = isOwner(phone) ? 'EID' : 'CATTLE_NAME';
  const form = { ...values, [field]: word };
  await say(`animal ${field} ${opened.sv_id}`, values[field] ?? '', word, () =>
    phone.store.dispatch(phone.updateAnimals(opened.sv_id, form, opened)),
  );
}

export async function amendPasture(phone: Phone, next: Pasture, word: string): Promise<void> {
  const forms = leftOpen(phone);
  const opened = forms.pasture ?? next;
  forms.pasture = next;
  const { name, acres, description } = opened;
  const field = isOwner(phone) ? 'description' : 'acres';
  const said = isOwner(phone) ? word : word.replaceAll('.', '');
  const form = { name: name ?? '', acres, description: description ?? '', [field]: said };
  await say(`pasture ${field} ${opened.sv_id}`, opened[field], said, () =>
    phone.store.dispatch(phone.savePasture(form, opened)),
  );
}

/** Also offline. */
export async function amendTask(phone: Phone, task: Task, word: string): Promise<void> {
  if (task.sv_id === 0 || !isOwner(phone)) return;
  await say(`task description ${task.sv_id}`, task.description, word, () =>
    phone.editTask(task.id, { description: word }),
  );
}

/** What was said of records that are still there, and what stands there instead. */
export async function lostWords(phone: Phone): Promise<string[]> {
  const animals = (await phone.AnimalManager.all()).flatMap((row) =>
    row.isDeleted
      ? []
      : [
          [`animal EID ${row.sv_id}`, row.eid],
          [`animal CATTLE_NAME ${row.sv_id}`, row.name],
        ],
  );
  const pastures = (await phone.pastureList.get()).flatMap((row) => [
    [`pasture description ${row.sv_id}`, row.description],
    [`pasture acres ${row.sv_id}`, row.acres],
  ]);
  const tasks = (await phone.getTasks()).map((row) => [
    `task description ${row.sv_id}`,
    row.description,
  ]);
  return [...animals, ...pastures, ...tasks].flatMap(([about, now]) => {
    const words = said.get(about ?? '')?.words;
    return words && !words.includes(now ?? '')
      ? [`${about}: said ${words.join(' or ')}, is ${now}`]
      : [];
  });
}
