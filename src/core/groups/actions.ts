import { asyncAction } from '@/store/asyncAction';
import { plainLists } from '../plainLists';
import { shownList } from '../shared/shownList';
import { GroupManager } from './table';

export const groupList = plainLists.group;

export const getCattleGroups = shownList(groupList, 'GET_CATTLE_GROUPS', (cattleGroups) => ({
  cattleGroups,
}));

export const addCattleGroup = asyncAction(
  'ADD_CATTLE_GROUP',
  (name: string) => groupList.add({ name, description: '' }),
  { success: (newGroup) => ({ newGroup }) },
);

/** By the back end's number, as the next two do. */
export const updateCattleGroup = asyncAction(
  'UPDATE_CATTLE_GROUP',
  (id: number, name: string) => groupList.change(id, { name }),
  { success: (updatedGroup) => ({ updatedGroup }) },
);

export const deleteGroup = asyncAction('DELETE_CATTLE_GROUP', groupList.remove, {
  success: (groups) => ({ groups }),
});

/** One group, even a deleted one. */
export const getGroupById = (id: number) => GroupManager.byServerId(id);
