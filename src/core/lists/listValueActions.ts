import { eq } from 'drizzle-orm';
import type { ListKind } from '@/constants/serverChoiceListNames';
import { database } from '@/database/database';
import { enums } from '@/database/tables/listsAndForms';
import { api } from '@/services/api';
import { requireSuccess } from '@/services/http/responseEnvelopeAndErrors';
import { createAsyncAction } from '@/store/asyncAction';
import type { ListValue } from '@/store/recordTypes';
import { toNamedRecordColumns } from '../shared/serverFieldsToColumns';
import { storeAcceptedChange } from '../shared/storeAcceptedChange';
import { getEnumData } from './listValues';
import { toFindOrAddListValueRequest, toListValueRows } from './mapping';
import { RanchManager } from './pull';
import { ListValueManager } from './tableManager';

/**
 * Copies the values of one choice list, such as all breeds, from the database into the Redux store.
 */
export const getCommonEnum = createAsyncAction('GET_COMMON_ENUM', getEnumData, {
  success: (values, kind) => ({ [kind]: values }),
});

/**
 * The value that was just added to a choice list, such as a new breed, and all values of this list.
 */
interface AddedValue {
  added: ListValue;
  values: ListValue[];
}
const toStoreAfterAdding = {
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
  toStoreAfterAdding,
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
    const serverId = result[0]?.enumValues[0]?.id;
    return { added: values.find(({ sv_id }) => sv_id === serverId) as ListValue, values };
  },
  toStoreAfterAdding,
);

/** Adds a ranch with this name on the server, when a user creates an account. */
export const addRanch = createAsyncAction(
  'ADD_RANCH',
  async (name: string) => {
    const { result } = await storeAcceptedChange(api.ADD_RANCH({ name }), (writer, ranch) =>
      RanchManager.storePulled(writer, [toNamedRecordColumns(ranch)]),
    );
    return result;
  },
  { success: (ranch) => ({ ranch }) },
);

/** Requests the reasons for contacting support that the contact form offers. */
export const getContactReasons = createAsyncAction(
  'GET_CONTACT_US_REASONS',
  async () =>
    requireSuccess(await api.GET_CONTACT_US_REASONS()).result.map(({ id, ...reason }) => ({
      ...reason,
      sv_id: id,
    })),
  { success: (contactReason) => ({ contactReason }) },
);
