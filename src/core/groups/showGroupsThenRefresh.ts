import { showListThenRefresh } from '../shared/showListThenRefresh';
import { groupList } from './readGroupsAndEditOnline';

export const getCattleGroups = showListThenRefresh(
  groupList,
  'GET_CATTLE_GROUPS',
  (cattleGroups) => ({
    cattleGroups,
  }),
);
