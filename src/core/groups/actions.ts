import { cattleGroups } from '@/database/tables/register';
import { api } from '@/services/api';
import { asyncAction } from '@/store/asyncAction';
import { ranchList } from '../shared/ranchList';
import { groupRow } from './mapping';
import { pullGroups } from './pull';
import { GroupManager } from './table';

export const groupList = ranchList({
  manager: GroupManager,
  name: cattleGroups.name,
  row: groupRow,
  pull: pullGroups,
  form: ({ name, description }) => ({ name: name ?? '', description: description ?? '' }),
  change: (id, group) => api.UPDATE_CATTLE_GROUP({ id, ...group }),
  operation: 'GET_CATTLE_GROUPS',
  payload: (cattleGroups) => ({ cattleGroups }),
});

export const getCattleGroups = groupList.list;

export const addCattleGroup = asyncAction(
  'ADD_CATTLE_GROUP',
  groupList.adding(
    (name: string) => name,
    (frontendBatchId, name) => api.ADD_CATTLE_GROUP({ name, description: '', frontendBatchId }),
  ),
  { success: (newGroup) => ({ newGroup }) },
);

/** By the back end's number, as the next two do. */
export const updateCattleGroup = asyncAction(
  'UPDATE_CATTLE_GROUP',
  (id: number, name: string) => groupList.change(id, { name }),
  { success: (updatedGroup) => ({ updatedGroup }) },
);

export const deleteGroup = asyncAction(
  'DELETE_CATTLE_GROUP',
  (id: number) => groupList.remove(id, api.DELETE_GROUP({ id, groupId: id })),
  { success: (groups) => ({ groups }) },
);

/** One group, even a deleted one. */
export const getGroupById = (id: number) => GroupManager.byServerId(id);
