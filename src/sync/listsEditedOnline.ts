import { groupList } from '@/core/groups/groupsEditedOnline';
import { pastureList } from '@/core/pastures/pasturesEditedOnline';
import { workerList } from '@/core/workers/workersEditedOnline';

/**
 * Lists that users can change only while the phone has a connection. The app downloads them but
 * never has unsent changes for them.
 */
export const listsEditedOnline = [pastureList, groupList, workerList];
