import { wholeAnimal } from '@/core/animals/requests';
import { lookAgainAtNames } from '@/core/session/account';
import { lookAgainAtTasks } from '@/core/tasks/lookAfterTasks';
import { ranchLists } from './ranchLists';

const looks = [
  wholeAnimal.lookAgain,
  ...ranchLists.map((list) => list.lookAgain),
  lookAgainAtTasks,
  lookAgainAtNames,
];

/** Has those changes made once more that somebody else's older copy has undone. */
export async function lookAgain(): Promise<void> {
  for (const look of looks) await look();
}
