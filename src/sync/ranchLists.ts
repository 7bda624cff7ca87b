import { pastureList } from '@/core/pastures/actions';
import { plainLists } from '@/core/plainLists';
import { workerList } from '@/core/workers/actions';

/** The lists that only the back end can change: each is pulled, and its changes are looked after. */
export const ranchLists = [pastureList, ...Object.values(plainLists), workerList];
