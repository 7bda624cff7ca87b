import { eq } from 'drizzle-orm';
import type { ListKind } from '@/constants/choiceLists';
import { database } from '@/database/database';
import { enums } from '@/database/tables/listsAndForms';
import { api } from '@/services/api';
import { createAsyncAction } from '@/store/asyncAction';
import type { ListValue } from '@/store/recordTypes';
import { storeAcceptedChange } from '../shared/storeAcceptedChange';
import { toFindOrAddListValueRequest, toListValueRows } from './mapping';
import { getEnumData } from './readChoiceLists';
import { ListValueManager } from './tableManagers';

/**
 * The value that was just added to a choice list, such as a new breed, and all values of this list.
 */
interface AddedValue {
  added: ListValue;
  values: ListValue[];
}
const addValueActionOptions = {
  success: ({ values }: AddedValue, kind: ListKind) => ({ [kind]: values }),
};

/**
 * Adds a value, such as a new breed, to a choice list in the local database. The next sync sends
 * the value to the server.
 */
export const addNewCommonEnum = createAsyncAction(
  'ADD_COMMON_ENUM',
  async (kind: ListKind, name: string): Promise<AddedValue> => {
    const now = Date.now();
    const value = { entityType: kind, name: name.trim(), isEditable: 1 };
    const [added] = await database.write((writer) =>
      ListValueManager.insert(writer, [{ ...value, created_at: now, updated_at: now }]),
    );
    return { added: added as ListValue, values: await getEnumData(kind) };
  },
  addValueActionOptions,
);

async function updateValue({ id, entityType }: ListValue, values: Partial<ListValue>) {
  await database.write(async (writer) => {
    if (!(await ListValueManager.byLocalId(id, writer))) throw new Error('There is no such value');
    await ListValueManager.updateWhere(writer, eq(enums.id, id), { ...values, isUpdate: 1 });
  });
  return getEnumData(entityType as ListKind);
}
const toStoreAfterChange = {
  success: (values: ListValue[], { entityType }: ListValue) => ({ [entityType]: values }),
};

export const updateCommonEnum = createAsyncAction(
  'UPDATE_COMMON_ENUM',
  (value: ListValue, name: string) => updateValue(value, { name: name.trim() }),
  toStoreAfterChange,
);

export const deleteCommonEnum = createAsyncAction(
  'DELETE_COMMON_ENUM',
  (value: ListValue) => updateValue(value, { isDelete: 1 }),
  toStoreAfterChange,
);

/**
 * Adds a value to any choice list, although the name `addDeathCause` mentions only causes of death.
 * Works only online, for forms that are sent at once.
 */
export const addDeathCause = createAsyncAction(
  'ADD_COMMON_ENUM',
  async (kind: ListKind, name: string): Promise<AddedValue> => {
    const { result } = await storeAcceptedChange(
      api.ADD_NEW_COMMON_ENUM(toFindOrAddListValueRequest(kind, name)),
      (writer, lists) => ListValueManager.storePulled(writer, lists.flatMap(toListValueRows)),
    );
    const values = await getEnumData(kind);
    const serverId = result[0]?.enumValues?.[0]?.id;
    return { added: values.find(({ sv_id }) => sv_id === serverId) as ListValue, values };
  },
  addValueActionOptions,
);
