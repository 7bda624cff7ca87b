import type { ListKind } from '@/constants/serverChoiceListNames';
import { api } from '@/services/api';
import { createAsyncAction } from '@/store/asyncAction';
import type { ListValue } from '@/store/recordTypes';
import { storeAcceptedChange } from '../shared/storeAcceptedChange';
import { type AddedValue, addValueActionOptions } from './choiceListsEditedOffline';
import { toFindOrAddListValueRequest, toListValueRows } from './mapping';
import { getEnumData } from './readChoiceListsFromDatabase';
import { ListValueManager } from './tableManagers';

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
  addValueActionOptions,
);
