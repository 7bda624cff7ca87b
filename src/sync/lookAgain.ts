import { wholeAnimal } from '@/core/animals/requests';
import { groupList } from '@/core/groups/actions';
import { pastureList } from '@/core/pastures/actions';
import { lookAgainAtNames } from '@/core/session/account';
import { lookAgainAtTasks } from '@/core/tasks/lookAfterTasks';
import { workerList } from '@/core/workers/actions';

const looks = [
  wholeAnimal.lookAgain,
  pastureList.lookAgain,
  groupList.lookAgain,
  workerList.lookAgain,
  lookAgainAtTasks,
  lookAgainAtNames,
];

/** Has those changes made once more that somebody else's older copy has undone. */
export async function lookAgain(): Promise<void> {
  for (const look of looks) await look();
}
