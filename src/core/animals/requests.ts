import { eq } from 'drizzle-orm';
import type { Writer } from '@/database/database';
import { newLocalId } from '@/database/localId';
import { animal } from '@/database/tables/register';
import { fillText } from '@/localization/fillText';
import { t } from '@/localization/i18n';
import { api } from '@/services/api';
import { accepted, NoAnswer, Refusal } from '@/services/http/envelope';
import type { AnimalBody, AnimalRecord } from '@/services/records';
import type { Animal } from '@/store/rows';
import { changesOf } from '@/utils/changes';
import { syncedKinds } from '../activities/catalogue';
import { listValuePush } from '../lists/push';
import { ListValueManager } from '../lists/table';
import { keep } from '../shared/keep';
import { isLocal, named, serverIds, WAITING } from '../shared/serverIds';
import { wholeRecord } from '../shared/wholeRecord';
import { leaveTasks } from '../tasks/taskLinks';
import { type AnimalForm, AnimalModel } from './form';
import { initialAnimalFormValues } from './formValues';
import { AnimalMapDTOTOModel } from './mapping';
import { animalPush } from './push';
import { storeAnimals } from './store';
import { AnimalManager } from './table';

/** The form may name a value by its local id; the back end has to know that value first. */
async function body(form: AnimalForm): Promise<AnimalBody> {
  const { BREED, FINANCE_AGENT_ID } = form;
  const causes = form.DEATH_CAUSE ?? [];
  const chosen = [BREED, FINANCE_AGENT_ID, ...causes].filter(isLocal);
  let known = await serverIds(chosen);
  if ([...known.values()].includes(WAITING)) {
    if ((await listValuePush.push()) === undefined) throw new NoAnswer();
    known = await serverIds(chosen);
  }
  const unknown = chosen.find((id) => !known.get(id));
  if (unknown) {
    const value = await ListValueManager.byLocalId(unknown);
    throw new Refusal(fillText(t('VALUE_NOT_ADDED'), value?.name ?? ''));
  }
  const numbered = <Id>(id: Id) => named(id, (local) => known.get(local)) as Id;
  return AnimalModel({
    ...form,
    BREED: numbered(BREED),
    FINANCE_AGENT_ID: numbered(FINANCE_AGENT_ID),
    DEATH_CAUSE: causes.map(numbered),
  });
}

const intoRegister = (writer: Writer, record: AnimalRecord) => storeAnimals(writer, [record]);

/** A retry with the same idempotency key does not add a second animal. */
export async function add(form: AnimalForm, idempotencyKey = newLocalId()) {
  const record = await body(form);
  const send = (frontendBatchId: string) =>
    keep(api.ADD_ANIMAL({ ...record, frontendBatchId }), intoRegister);
  const added = await send(idempotencyKey);
  // Somebody has deleted the animal that an earlier try had added.
  return added.result.isDeleted ? send(newLocalId()) : added;
}

/** Sends the activities of an animal that wait, so that its form builds on them. */
async function sendActivitiesOf(id: number): Promise<void> {
  const waiting = await Promise.all(syncedKinds.map((kind) => kind.unsent()));
  const kinds = syncedKinds.filter((_, at) =>
    waiting[at]?.some((row) => 'animalId' in row && row.animalId === id),
  );
  if (kinds.length === 0) return;
  // An activity waits for the list values and the animals that it names.
  for (const { push } of [listValuePush, animalPush, ...kinds]) {
    if ((await push()) === undefined) throw new NoAnswer();
  }
}

const formOf = (animal: Partial<Animal>): AnimalForm => ({
  ...initialAnimalFormValues(animal),
  PICTURES: (animal.media ?? []).map(({ id }) => id),
});

const changeWhole = wholeRecord({
  async ask(id) {
    await sendActivitiesOf(id);
    const { result } = accepted(await api.GET_ANIMAL_BY_ID({ id }));
    return formOf(AnimalMapDTOTOModel(result) as Animal);
  },
  send: async (id, form: AnimalForm) =>
    keep(api.UPDATE_ANIMAL({ ...(await body(form)), id }), intoRegister),
});

/** `opened` is the animal as it was when somebody began to change it: the rest stays as it is by now. */
export function change(id: number, form: AnimalForm, opened?: Animal) {
  const before = opened && formOf(opened);
  return changeWhole(id, before ? changesOf(before, form) : form, before);
}

export const remove = (id: number) =>
  keep(api.DELETE_ANIMAL(id), async (writer) => {
    const gone = { isDeleted: true, updated_at: Date.now() };
    await AnimalManager.patch(writer, eq(animal.sv_id, id), gone);
    await leaveTasks(writer, [id]);
  });
