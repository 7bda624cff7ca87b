import type { Endpoint } from '../http/defineEndpoint';
import { activityEndpoints } from './activities';
import { animalEndpoints } from './animals';
import { groupEndpoints } from './cattleGroups';
import { changedTablesEndpoints } from './changedTables';
import { dashboardEndpoints } from './dashboardMilkChart';
import { feedbackEndpoints } from './feedback';
import { financeEndpoints } from './finance';
import { settingsEndpoints } from './languagesAndRanchSettings';
import { notificationEndpoints } from './notifications';
import { optionListEndpoints } from './optionLists';
import { pastureEndpoints } from './pastures';
import { reportEndpoints } from './reports';
import { sessionEndpoints } from './signInAndPasswords';
import { signUpEndpoints } from './signUp';
import { taskEndpoints } from './tasks';
import { workerEndpoints } from './workers';

/** All API endpoints that the app calls. */
export const ENDPOINTS: Endpoint[] = [
  ...sessionEndpoints,
  ...signUpEndpoints,
  ...workerEndpoints,
  ...settingsEndpoints,
  ...changedTablesEndpoints,
  ...optionListEndpoints,
  ...pastureEndpoints,
  ...groupEndpoints,
  ...animalEndpoints,
  ...activityEndpoints,
  ...financeEndpoints,
  ...taskEndpoints,
  ...notificationEndpoints,
  ...dashboardEndpoints,
  ...reportEndpoints,
  ...feedbackEndpoints,
];
