import { groupList } from '@/core/groups/actions';
import { pastureList } from '@/core/pastures/actions';
import { workerList } from '@/core/workers/onlineActions';

/**
 * Lists that users can change only while the phone has a connection. The app downloads them but
 * never has unsent changes for them.
 */
export const listsEditedOnline = [pastureList, groupList, workerList];
