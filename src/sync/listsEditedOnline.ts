import { groupList } from '@/core/groups/readGroupsAndEditOnline';
import { pastureList } from '@/core/pastures/readPasturesAndEditOnline';
import { workerList } from '@/core/workers/readWorkersAndEditOnline';

/**
 * Lists that users can change only while the phone has a connection. The app downloads them but
 * never has unsent changes for them.
 */
export const listsEditedOnline = [pastureList, groupList, workerList];
