import Animals from '../../assets/scenes/animals.svg';
import Calendar from '../../assets/scenes/calendar.svg';
import Congratulations from '../../assets/scenes/congratulations.svg';
import Finance from '../../assets/scenes/finance.svg';
import Groups from '../../assets/scenes/groups.svg';
import List from '../../assets/scenes/list.svg';
import Notifications from '../../assets/scenes/notifications.svg';
import Offline from '../../assets/scenes/offline.svg';
import Pastures from '../../assets/scenes/pastures.svg';
import Search from '../../assets/scenes/search.svg';
import Trouble from '../../assets/scenes/trouble.svg';
import Workers from '../../assets/scenes/workers.svg';

/** Pictures for empty lists and for errors. */
export const illustrations = {
  animals: Animals,
  calendar: Calendar,
  congratulations: Congratulations,
  finance: Finance,
  groups: Groups,
  /** The picture for empty lists that have no picture of their own. */
  list: List,
  notifications: Notifications,
  offline: Offline,
  pastures: Pastures,
  /** The picture for a search without results. */
  search: Search,
  /** The picture that is shown with an error message. */
  trouble: Trouble,
  workers: Workers,
} as const;
export type IllustrationName = keyof typeof illustrations;
