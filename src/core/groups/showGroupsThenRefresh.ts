import { showListThenRefresh } from '../shared/showListThenRefresh';
import { groupList } from './groupListWithOnlineEditing';

export const getCattleGroups = showListThenRefresh(
  groupList,
  'GET_CATTLE_GROUPS',
  (cattleGroups) => ({
    cattleGroups,
  }),
);
