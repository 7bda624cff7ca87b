import { groupList } from '@/core/groups/groupListWithOnlineEditing';
import { pastureList } from '@/core/pastures/pastureListWithOnlineEditing';
import { workerList } from '@/core/workers/workerListWithOnlineEditing';

/**
 * Lists that users can change only while the phone has a connection. The app downloads them but
 * never has unsent changes for them.
 */
export const listsEditedOnline = [pastureList, groupList, workerList];
