import { groupList } from '@/core/groups/readAndEditGroupsOnline';
import { pastureList } from '@/core/pastures/readAndEditPasturesOnline';
import { workerList } from '@/core/workers/readAndEditWorkersOnline';

/**
 * Lists that users can change only while the phone has a connection. The app downloads them but
 * never has unsent changes for them.
 */
export const listsEditedOnline = [pastureList, groupList, workerList];
