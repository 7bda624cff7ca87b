import { eq } from 'drizzle-orm';
import { database, type Writer } from '@/database/database';
import { newLocalId } from '@/database/localId';
import { animal } from '@/database/tables/animalsAndRanch';
import { fillPlaceholders } from '@/localization/fillPlaceholders';
import { t } from '@/localization/i18n';
import { api } from '@/services/api';
import type { AnimalBody, AnimalRecord } from '@/services/apiTypes';
import { NoResponseError, RequestError } from '@/services/http/responseEnvelopeAndErrors';
import { createAsyncAction } from '@/store/asyncAction';
import type { Animal } from '@/store/recordTypes';
import { store } from '@/store/store';
import { getChangedFields, getFieldsToSave } from '@/utils/mergeConcurrentChanges';
import { asyncStorage_SaveKey, LOCAL_STORAGE_KEYS } from '@/utils/saveAndReadSettings';
import { changeEarTagInCalving } from '../activities/kinds/calving';
import { groupMovement } from '../activities/kinds/groupMovement';
import { syncedActivityKinds } from '../activities/syncedActivityKinds';
import { listValuePush } from '../lists/push';
import { ListValueManager } from '../lists/tableManagers';
import { createChangedFieldsUploader } from '../shared/createChangedFieldsUploader';
import type { PushResult } from '../shared/createPush';
import { findServerIds, isLocalId, NO_SERVER_ID, toServerId } from '../shared/serverIds';
import { storeAcceptedChange } from '../shared/storeAcceptedChange';
import { removeAnimalsFromTasks } from '../tasks/taskLinks';
import { changeUnsentCalf } from './addNewbornCalves';
import { type AnimalFormValues, AnimalModel } from './convertAnimalFormToRequest';
import { initialAnimalFormValues } from './initialAnimalFormValues';
import { pullAnimals } from './pull';
import { newAnimalPush } from './pushNewAnimals';
import { storeAnimalsFromServer } from './storeAnimalsFromServer';
import { AnimalManager } from './tableManager';

/**
 * Throws if the phone can't reach the server. Any other error belongs to a record that was pushed
 * before the animal, and must not prevent users from saving the animal.
 */
function throwIfNoResponse(result: PushResult) {
  if (result instanceof NoResponseError) throw result;
}

/**
 * Converts the animal form to a request. Pushes new list values first, because the request must
 * contain their server ids.
 */
async function toRequestBody(form: AnimalFormValues): Promise<AnimalBody> {
  const { BREED, FINANCE_AGENT_ID } = form;
  const causes = form.DEATH_CAUSE ?? [];
  const localIds = [BREED, FINANCE_AGENT_ID, ...causes].filter(isLocalId);
  let serverIds = await findServerIds(localIds);
  if ([...serverIds.values()].includes(NO_SERVER_ID)) {
    throwIfNoResponse(await listValuePush.push());
    serverIds = await findServerIds(localIds);
  }
  const missingId = localIds.find((id) => !serverIds.get(id));
  if (missingId) {
    const value = await ListValueManager.byLocalId(missingId);
    throw new RequestError(fillPlaceholders(t('VALUE_NOT_ADDED'), value?.name ?? ''));
  }
  const withServerId = <Id>(id: Id) => toServerId(id, (localId) => serverIds.get(localId)) as Id;
  return AnimalModel({
    ...form,
    BREED: withServerId(BREED),
    FINANCE_AGENT_ID: withServerId(FINANCE_AGENT_ID),
    DEATH_CAUSE: causes.map(withServerId),
  });
}

const storeRecord = (writer: Writer, record: AnimalRecord) =>
  storeAnimalsFromServer(writer, [record]);

/**
 * Adds an animal on the server. A retry with the same idempotency key does not add the animal
 * twice.
 */
async function addAnimalOnServer(form: AnimalFormValues, idempotencyKey = newLocalId()) {
  const record = await toRequestBody(form);
  const send = (frontendBatchId: string) =>
    storeAcceptedChange(api.ADD_ANIMAL({ ...record, frontendBatchId }), storeRecord);
  const added = await send(idempotencyKey);
  // An earlier attempt has added the animal, and a user has deleted it since. Add the animal again.
  return added.result.isDeleted ? send(newLocalId()) : added;
}

/**
 * Sends the unsent activities of an animal, so that the server's record of the animal contains
 * their changes.
 */
async function pushActivitiesOf(id: number): Promise<void> {
  const pending = await Promise.all(syncedActivityKinds.map((kind) => kind.unsent()));
  const kinds = syncedActivityKinds.filter((_, index) =>
    pending[index]?.some((row) => 'animalId' in row && row.animalId === id),
  );
  if (kinds.length === 0) return;
  // Activities can refer to new list values and new animals, so these are sent before the
  // activities.
  for (const { push } of [listValuePush, newAnimalPush, ...kinds]) {
    throwIfNoResponse(await push());
  }
}

const toForm = (animal: Partial<Animal>): AnimalFormValues => ({
  ...initialAnimalFormValues(animal),
  PICTURES: (animal.media ?? []).map(({ id }) => id),
});

const changeFields = createChangedFieldsUploader({
  async fetch(id) {
    await pushActivitiesOf(id);
    await pullAnimals();
    const newest = await AnimalManager.byServerId(id);
    if (!newest) throw new Error(`The animal ${id} is gone`);
    return toForm(newest);
  },
  async send(id, form: AnimalFormValues) {
    const movements = (await groupMovement.unsent()).filter(({ animalId }) => animalId === id);
    const body = await toRequestBody(form);
    return storeAcceptedChange(api.UPDATE_ANIMAL({ ...body, id }), async (writer, record) => {
      await groupMovement.manager.updateEach(
        writer,
        movements.map((row) => ({ id: row.id, isReplacedByForm: true })),
      );
      await storeRecord(writer, record);
    });
  },
});

/**
 * Sends all new animals and returns the database row of one of them. Its server id is 0 if the
 * server has refused it.
 */
async function pushNewAnimal(localId: string): Promise<Animal> {
  // The animal can't be sent before its breed, which may be new, too.
  await listValuePush.push();
  const result = await newAnimalPush.push();
  const row = await AnimalManager.byLocalId(localId);
  if (!row) throw new Error(`The animal ${localId} is gone`);
  if (row.sv_id === NO_SERVER_ID && result instanceof Error) throw result;
  return row;
}

/**
 * Sends an animal that was added on this device, and returns its server id. If the server refuses
 * the animal, for example because of its ear tag, stores the user's corrections and sends it again.
 */
async function sendWithCorrections(localId: string, form: AnimalFormValues): Promise<number> {
  // Sends the animal without the corrections first. If the response to an earlier request was lost,
  // the server already has the animal with its old ear tag, and rejects another ear tag under the
  // same idempotency key.
  const asStored = await pushNewAnimal(localId);
  if (asStored.sv_id !== NO_SERVER_ID) return asStored.sv_id;
  const corrections = getChangedFields(toForm(asStored), form);
  await database.write(async (writer) => {
    await changeUnsentCalf(writer, asStored, corrections);
    if (corrections.VISUAL_ID) await changeEarTagInCalving(writer, localId, corrections.VISUAL_ID);
  });
  const { sv_id, visualId } = await pushNewAnimal(localId);
  if (sv_id !== NO_SERVER_ID) return sv_id;
  const { animals = [] } = store.getState().sync.refused;
  const reason = animals.find(({ which }) => which[0] === visualId)?.why;
  throw new RequestError(reason ?? t('SYNC_ERROR'));
}

/**
 * Changes an animal on the server. `opened` is the animal as it was when the user opened the form.
 * Only fields that the user has changed in the form are changed on the server. `savedFields` are the
 * names of the fields that the form has already tried to save.
 */
async function updateAnimalOnServer(
  openedId: number,
  form: AnimalFormValues,
  opened?: Animal,
  savedFields = new Set<string>(),
) {
  if (!opened) return changeFields(openedId, form);
  const before = toForm(opened);
  const id = openedId || (await sendWithCorrections(opened.id, form));
  // After a failed save, the server may already have the groups and pictures of that save. A retry
  // replaces them instead of merging its lists with them.
  const isRetry = savedFields.size > 0;
  const changes = getFieldsToSave(savedFields, before, form);
  return changeFields(id, changes, isRetry ? undefined : before);
}

/**
 * Returns whether an animal is only the second row of a new animal whose response was lost: a pull
 * has added the animal again. Sends the new animal once more, which removes the second row.
 */
async function removeIfSecondRow(id: number): Promise<boolean> {
  const shown = await AnimalManager.byServerId(id);
  const unsent = await AnimalManager.pending();
  if (!unsent.some(({ visualId }) => visualId === shown?.visualId)) return false;
  const result = await newAnimalPush.push();
  if (result instanceof Error) throw result;
  return (await AnimalManager.byServerId(id))?.id !== shown?.id;
}

async function deleteAnimalOnServer(id: number): Promise<void> {
  if (await removeIfSecondRow(id)) return;
  await storeAcceptedChange(api.DELETE_ANIMAL(id), async (writer) => {
    const deletedColumns = { isDeleted: true, updated_at: Date.now() };
    await AnimalManager.updateWhere(writer, eq(animal.sv_id, id), deletedColumns);
    await removeAnimalsFromTasks(writer, [id]);
  });
}

// Animals can only be added, changed and deleted online. If the server rejects the request, the
// action throws the server's message and changes nothing. Only corrections of an animal that the
// server does not have yet are stored, and sent again by the next sync.

export const addAnimal = createAsyncAction(
  'ADD_ANIMAL',
  async (form: AnimalFormValues, idempotencyKey?: string) => {
    const response = await addAnimalOnServer(form, idempotencyKey);
    await asyncStorage_SaveKey(LOCAL_STORAGE_KEYS.ONBOARDING, true);
    return { ...response, animal: await AnimalManager.byServerId(response.result.id) };
  },
  { success: ({ animal }) => ({ animal }) },
);

export const updateAnimals = createAsyncAction('UPDATE_ANIMAL', updateAnimalOnServer);
export const deleteAnimal = createAsyncAction('DELETE_ANIMAL', deleteAnimalOnServer);
