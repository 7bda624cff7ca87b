import { eq } from 'drizzle-orm';
import type { Writer } from '@/database/database';
import { newLocalId } from '@/database/localId';
import { animal } from '@/database/tables/ranch';
import { fillPlaceholders } from '@/localization/fillPlaceholders';
import { t } from '@/localization/i18n';
import { api } from '@/services/api';
import type { AnimalBody, AnimalRecord } from '@/services/apiTypes';
import { NoResponse, RequestError, requireSuccess } from '@/services/http/responseEnvelope';
import type { Animal } from '@/store/rows';
import { changedFields } from '@/utils/mergeChanges';
import { syncedKinds } from '../activities/syncedKinds';
import { listValuePush } from '../lists/push';
import { ListValueManager } from '../lists/tableManager';
import { readModifyWrite } from '../shared/readModifyWrite';
import { findServerIds, isLocalId, NO_SERVER_ID, toServerId } from '../shared/serverIds';
import { storeAccepted } from '../shared/storeAccepted';
import { removeAnimalsFromTasks } from '../tasks/taskLinks';
import { type AnimalForm, AnimalModel } from './animalForm';
import { initialAnimalFormValues } from './animalFormValues';
import { AnimalMapDTOTOModel } from './mapping';
import { animalPush } from './push';
import { storeAnimals } from './storeAnimals';
import { AnimalManager } from './tableManager';

/** The form may name a value by its local id; the back end has to know that value first. */
async function body(form: AnimalForm): Promise<AnimalBody> {
  const { BREED, FINANCE_AGENT_ID } = form;
  const causes = form.DEATH_CAUSE ?? [];
  const chosen = [BREED, FINANCE_AGENT_ID, ...causes].filter(isLocalId);
  let known = await findServerIds(chosen);
  if ([...known.values()].includes(NO_SERVER_ID)) {
    if ((await listValuePush.push()) === undefined) throw new NoResponse();
    known = await findServerIds(chosen);
  }
  const unknown = chosen.find((id) => !known.get(id));
  if (unknown) {
    const value = await ListValueManager.byLocalId(unknown);
    throw new RequestError(fillPlaceholders(t('VALUE_NOT_ADDED'), value?.name ?? ''));
  }
  const numbered = <Id>(id: Id) => toServerId(id, (local) => known.get(local)) as Id;
  return AnimalModel({
    ...form,
    BREED: numbered(BREED),
    FINANCE_AGENT_ID: numbered(FINANCE_AGENT_ID),
    DEATH_CAUSE: causes.map(numbered),
  });
}

const intoRegister = (writer: Writer, record: AnimalRecord) => storeAnimals(writer, [record]);

/** A retry with the same idempotency key does not add a second animal. */
export async function addOnServer(form: AnimalForm, idempotencyKey = newLocalId()) {
  const record = await body(form);
  const send = (frontendBatchId: string) =>
    storeAccepted(api.ADD_ANIMAL({ ...record, frontendBatchId }), intoRegister);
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
    if ((await push()) === undefined) throw new NoResponse();
  }
}

const formOf = (animal: Partial<Animal>): AnimalForm => ({
  ...initialAnimalFormValues(animal),
  PICTURES: (animal.media ?? []).map(({ id }) => id),
});

const changeWhole = readModifyWrite({
  async ask(id) {
    await sendActivitiesOf(id);
    const { result } = requireSuccess(await api.GET_ANIMAL_BY_ID({ id }));
    return formOf(AnimalMapDTOTOModel(result) as Animal);
  },
  send: async (id, form: AnimalForm) =>
    storeAccepted(api.UPDATE_ANIMAL({ ...(await body(form)), id }), intoRegister),
});

/** `opened` is the animal as it was when somebody began to change it: the rest stays as it is by now. */
export function updateOnServer(id: number, form: AnimalForm, opened?: Animal) {
  const before = opened && formOf(opened);
  return changeWhole(id, before ? changedFields(before, form) : form, before);
}

export const deleteOnServer = (id: number) =>
  storeAccepted(api.DELETE_ANIMAL(id), async (writer) => {
    const gone = { isDeleted: true, updated_at: Date.now() };
    await AnimalManager.updateWhere(writer, eq(animal.sv_id, id), gone);
    await removeAnimalsFromTasks(writer, [id]);
  });
