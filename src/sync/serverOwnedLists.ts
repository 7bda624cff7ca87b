import { groupList } from '@/core/groups/actions';
import { pastureList } from '@/core/pastures/actions';
import { workerList } from '@/core/workers/actions';

/** The lists that only the back end can change: each is pulled, and its changes are looked after. */
export const serverOwnedLists = [pastureList, groupList, workerList];
