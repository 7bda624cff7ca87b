import { eq, ne, type SQL } from 'drizzle-orm';
import type { ListKind } from '@/constants/choiceLists';
import { database, type Writer } from '@/database/database';
import { and, or } from '@/database/sqlConditions';
import { enums } from '@/database/tables/listsAndForms';
import { api } from '@/services/api';
import {
  isRejectedByServer,
  OutcomeUnknownError,
  requireSuccess,
} from '@/services/http/responseEnvelopeAndErrors';
import type { ListValueRecord } from '@/services/ranchApiTypes';
import type { ListValue } from '@/store/recordTypes';
import { shareNextRun } from '@/utils/promises';
import { replaceListValueId, syncedActivityKinds } from '../activities/syncedActivityKinds';
import { AnimalManager } from '../animals/tableManager';
import { FinanceManager } from '../finance/tableManagers';
import { replaceFinanceAgentId } from '../finance/vendorAndCustomerServerIds';
import { createPush, createPushSequence } from '../shared/createPush';
import { NO_SERVER_ID } from '../shared/serverIds';
import { toFindOrAddListValueRequest, toListValueRow } from './mapping';
import { pullListValues } from './pull';
import { ListValueManager } from './tableManagers';

const hasChanges = eq(enums.isUpdate, 1);
const wasDeleted = eq(enums.isDelete, 1);
const hasServerId = ne(enums.sv_id, NO_SERVER_ID);

const describeValue = ({ entityType, name }: ListValue) => ({ what: entityType, which: [name] });

const toRequestBody = ({ id, sv_id, entityType }: ListValue) => ({
  enumType: entityType as ListKind,
  id: sv_id,
  frontendBatchId: id,
});

/**
 * Returns a function that sends one kind of change, such as renames, for values of choice lists
 * that the server already has. If the user changes a value again while it is being sent, the value
 * is sent again later.
 */
const createChangePush = (
  name: string,
  condition: SQL,
  send: (row: ListValue) => Promise<unknown>,
) =>
  createPush({
    name,
    describe: describeValue,
    pending: () => ListValueManager.where(and(hasChanges, hasServerId, condition)),
    async send(row) {
      await send(row);
      const asSent = and(
        eq(enums.id, row.id),
        eq(enums.name, row.name),
        eq(enums.isDelete, row.isDelete),
      );
      return (writer) => ListValueManager.updateWhere(writer, asSent, { isUpdate: 0 });
    },
  });

const deletions = createChangePush('deleted list values', wasDeleted, async (row) =>
  requireSuccess(await api.DELETE_COMMON_ENUM(toRequestBody(row))),
);

const renames = createChangePush('renamed list values', eq(enums.isDelete, 0), async (row) =>
  requireSuccess(
    await api.UPDATE_COMMON_ENUM({
      name: row.name,
      description: row.description,
      ...toRequestBody(row),
    }),
  ),
);

/**
 * Stores the server's response for a new value of a choice list, such as a new breed. If the server
 * already had a value with this name, it returns that value instead of adding one. If this device
 * has a separate row for the returned value, that row is deleted and references to it are replaced.
 * If the user has renamed or deleted the value in the meantime, this change is sent next.
 */
async function storeResponse(
  writer: Writer,
  { id, entityType, wasSent }: ListValue,
  found: ListValueRecord,
): Promise<void> {
  const now = await ListValueManager.byLocalId(id, writer);
  if (!now) return;
  const sameValue = and(eq(enums.entityType, entityType), eq(enums.sv_id, found.id));
  const existing = await ListValueManager.first(sameValue, writer);
  if (existing) {
    await writer.delete(enums).where(eq(enums.id, existing.id));
    await replaceListValueId(writer, existing.id, found.id);
    await replaceFinanceAgentId(writer, existing.id, found.id);
  }
  const isUnchanged = !now.isUpdate || (now.name === found.name && !now.isDelete);
  // The user has deleted the new value before or while it was first sent. The server already had a
  // value with the same name, and that value must stay.
  const mustStay = now.isDelete && !wasSent && existing;
  // Users can't change the values of default lists.
  const row =
    isUnchanged || !found.isEditable
      ? toListValueRow(entityType as ListKind, found)
      : mustStay || { sv_id: found.id };
  await ListValueManager.updateEach(writer, [{ ...row, id, wasSent: false }]);
}

const setWasSent = ({ id }: ListValue, wasSent: boolean) =>
  database.write((writer) => ListValueManager.updateWhere(writer, eq(enums.id, id), { wasSent }));

/**
 * Marks the renames of a new value as sent, because its first request contains the newest name. If
 * the response is lost, sending the rename later could replace a newer name from another user.
 */
const markRenamesAsSent = ({ id, name }: ListValue) =>
  database.write((writer) => {
    const asSent = and(eq(enums.id, id), eq(enums.name, name), eq(enums.isDelete, 0));
    return ListValueManager.updateWhere(writer, asSent, { isUpdate: 0 });
  });

/**
 * Deletes the row of a new list value that the server has rejected and the user has deleted, unless
 * an unsent record, such as a treatment, refers to the value.
 */
async function forgetIfUnused({ id }: ListValue): Promise<void> {
  const managers = [AnimalManager, FinanceManager, ...syncedActivityKinds.map((k) => k.manager)];
  await database.write(async (writer) => {
    const unsent = await Promise.all(managers.map((manager) => manager.pending(writer)));
    if (!JSON.stringify(unsent).includes(id)) await writer.delete(enums).where(eq(enums.id, id));
  });
}

const createAdditionPush = (name: string, condition: SQL) =>
  createPush({
    name,
    describe: describeValue,
    pending: () => ListValueManager.where(and(eq(enums.sv_id, NO_SERVER_ID), condition)),
    async send(row) {
      const kind = row.entityType as ListKind;
      // The user has deleted this new list value before it was sent. The server may already have
      // another value with the same name, which must not be deleted. Pulling the list first shows
      // whether there is such a value.
      if (row.isDelete && !row.wasSent) await pullListValues([kind]);
      if (!row.isDelete && !row.wasSent) await markRenamesAsSent(row);
      await setWasSent(row, true);
      try {
        const { result } = requireSuccess(
          await api.ADD_NEW_COMMON_ENUM({
            ...toFindOrAddListValueRequest(kind, row.name),
            frontendBatchId: row.id,
          }),
        );
        const found = result?.[0]?.enumValues?.[0];
        if (!found) throw new OutcomeUnknownError('The response contains no list value');
        return (writer) => storeResponse(writer, row, found);
      } catch (error) {
        if (isRejectedByServer(error)) {
          await setWasSent(row, false);
          if (row.isDelete) await forgetIfUnused(row);
        }
        throw error;
      }
    },
  });

/**
 * Repeats requests for new list values whose response was lost. If the server has already stored a
 * value, the response contains it as it was stored. If the user has renamed or deleted the value in
 * the meantime, this change is sent next.
 */
const retries = createAdditionPush('list values sent again', eq(enums.wasSent, true));
const additions = createAdditionPush('new list values', eq(enums.wasSent, false));

export const listValuePush = {
  /**
   * Sends deletions and renames of list values before new list values, because a new value may have
   * a name that another value had before. A value that was added and deleted offline is still sent
   * as new, because other records refer to it; the second run of `deletions` then deletes it on the
   * server. Only one sequence runs at a time: `retries` of a second one would send the value that
   * `additions` is just sending.
   */
  push: shareNextRun(
    createPushSequence(deletions, renames, retries, renames, additions, deletions),
  ),
  unsent: () => ListValueManager.where(or(hasChanges, eq(enums.sv_id, NO_SERVER_ID))),
};
