import { eq, ne, type SQL } from 'drizzle-orm';
import type { ListKind } from '@/constants/listKinds';
import { and, or } from '@/database/conditions';
import type { Writer } from '@/database/database';
import { enums } from '@/database/tables/lists';
import { api } from '@/services/api';
import { OutcomeUnknown, requireSuccess } from '@/services/http/responseEnvelope';
import type { ListValueRecord } from '@/services/ranchApiTypes';
import type { ListValue } from '@/store/rows';
import { replaceListValueId } from '../activities/syncedKinds';
import { replaceAgentId } from '../finance/financeAgents';
import { pushInSequence, pushPending } from '../shared/pushPending';
import { NO_SERVER_ID } from '../shared/serverIds';
import { findOrCreateRequest, toListValueRow } from './mapping';
import { pullListValues } from './pull';
import { ListValueManager } from './tableManager';

const changed = eq(enums.isUpdate, 1);
const deleted = eq(enums.isDelete, 1);
const known = ne(enums.sv_id, NO_SERVER_ID);

const called = ({ entityType, name }: ListValue) => ({ what: entityType, which: [name] });

const body = ({ id, sv_id, entityType }: ListValue) => ({
  enumType: entityType as ListKind,
  id: sv_id,
  frontendBatchId: id,
});

/** One kind of change to values that the back end knows; it waits as long as the row is as it was sent. */
const changes = (name: string, which: SQL, send: (row: ListValue) => Promise<unknown>) =>
  pushPending({
    name,
    describe: called,
    pending: () => ListValueManager.where(and(changed, known, which)),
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

const deletions = changes('deleted list values', deleted, async (row) =>
  requireSuccess(await api.DELETE_COMMON_ENUM(body(row))),
);

const renames = changes('renamed list values', eq(enums.isDelete, 0), async (row) =>
  requireSuccess(
    await api.UPDATE_COMMON_ENUM({
      name: row.name,
      description: row.description,
      ...body(row),
    }),
  ),
);

/**
 * The back end has made the value, or found one of that name. If that one is on the phone as a row of
 * its own, the two become one.
 */
async function adopt(writer: Writer, sent: ListValue, found: ListValueRecord): Promise<void> {
  const { id, entityType } = sent;
  const now = await ListValueManager.byLocalId(id, writer);
  if (!now) return;
  const sameValue = and(eq(enums.entityType, entityType), eq(enums.sv_id, found.id));
  const twin = await ListValueManager.first(sameValue, writer);
  if (twin) {
    await writer.delete(enums).where(eq(enums.id, twin.id));
    await replaceListValueId(writer, twin.id, found.id);
    await replaceAgentId(writer, twin.id, found.id);
  }
  const asSent = now.name === sent.name && !now.isDelete;
  // The user deletes a value that the ranch had all along: they mean the second of that name.
  const row = asSent
    ? toListValueRow(entityType as ListKind, found)
    : (now.isDelete && twin) || { sv_id: found.id };
  await ListValueManager.updateEach(writer, [{ ...row, id }]);
}

const additions = pushPending({
  name: 'new list values',
  describe: called,
  pending: () => ListValueManager.pending(),
  async send(row) {
    const kind = row.entityType as ListKind;
    // What is found may be the ranch's own, and then it must not be deleted with this one.
    if (row.isDelete) await pullListValues([kind]);
    const { result } = requireSuccess(
      await api.ADD_NEW_COMMON_ENUM({
        ...findOrCreateRequest(kind, row.name),
        frontendBatchId: row.id,
      }),
    );
    const found = result?.[0]?.enumValues?.[0];
    if (!found) throw new OutcomeUnknown('The back end has not named the value');
    return (writer) => adopt(writer, row, found);
  },
});

export const listValuePush = {
  /**
   * In this order, since a new value may bear the name that another one has just given up. One that
   * was added and deleted here is added all the same, for what refers to it, and then deleted.
   */
  push: pushInSequence(deletions, renames, additions, deletions),
  unsent: () => ListValueManager.where(or(changed, eq(enums.sv_id, NO_SERVER_ID))),
};
