import { api } from '@/services/api';
import { GroupManager } from './groups/table';
import { plainList } from './shared/plainList';

/** Lists whose records are what people have filled in, and nothing else. Every sync brings what stands here. */
export const plainLists = {
  group: plainList(GroupManager, {
    pull: api.CATTLE_GROUPS,
    add: (group) => api.ADD_CATTLE_GROUP(group),
    change: (group) => api.UPDATE_CATTLE_GROUP(group),
    remove: ({ id }) => api.DELETE_GROUP({ id, groupId: id }),
  }),
};

/** What people fill in of a record of each list. */
export type PlainForms = {
  [Kind in keyof typeof plainLists]: Parameters<(typeof plainLists)[Kind]['add']>[0];
};
