import { cattleGroups } from '@/database/tables/animalsAndRanch';
import { api } from '@/services/api';
import type { GroupBody, GroupRecord } from '@/services/ranchApiTypes';
import { createAsyncAction } from '@/store/asyncAction';
import { createListEditedOnline } from '../shared/createListEditedOnline';
import { createUnpagedChangesPull } from '../shared/pullUnpaged';
import { toNamedRecordColumns } from '../shared/serverRecordsToRows';
import { showListThenRefresh } from '../shared/showListThenRefresh';
import { GroupManager } from './tableManager';

const toGroupRow = (record: GroupRecord) => ({
  ...toNamedRecordColumns(record),
  ...(record.isDeleted != null && { isDeleted: record.isDeleted }),
});

export const groupList = createListEditedOnline({
  manager: GroupManager,
  name: cattleGroups.name,
  toRow: toGroupRow,
  pull: createUnpagedChangesPull(GroupManager, api.CATTLE_GROUPS, toGroupRow),
  toForm: ({ name, description }): GroupBody => ({ name, description }),
  change: (id, group) => api.UPDATE_CATTLE_GROUP({ ...group, id }),
});

const addGroup = groupList.createAddFunction((group: GroupBody, frontendBatchId) =>
  api.ADD_CATTLE_GROUP({ ...group, frontendBatchId }),
);

export const addCattleGroup = createAsyncAction(
  'ADD_CATTLE_GROUP',
  (name: string, idempotencyKey?: string) => addGroup({ name, description: '' }, idempotencyKey),
  { success: (newGroup) => ({ newGroup }) },
);

export const updateCattleGroup = createAsyncAction(
  'UPDATE_CATTLE_GROUP',
  (serverId: number, name: string) => groupList.change(serverId, { name }),
  { success: (updatedGroup) => ({ updatedGroup }) },
);

export const deleteGroup = createAsyncAction(
  'DELETE_CATTLE_GROUP',
  (id: number) => groupList.remove(id, api.DELETE_GROUP({ id, groupId: id })),
  { success: (groups) => ({ groups }) },
);

export const getCattleGroups = showListThenRefresh(
  groupList,
  'GET_CATTLE_GROUPS',
  (cattleGroups) => ({
    cattleGroups,
  }),
);
