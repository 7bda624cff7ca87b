import { groupList } from '@/core/groups/actions';
import { pastureList } from '@/core/pastures/actions';
import { workerList } from '@/core/workers/actions';

/**
 * Lists of records that can be changed only with a connection. They are pulled but never pushed.
 */
export const serverOwnedLists = [pastureList, groupList, workerList];
