import type { Endpoint } from '../http/endpoint';
import { activityEndpoints } from './activities';
import { animalEndpoints } from './animals';
import { commonEndpoints } from './common';
import { contactEndpoints } from './contact';
import { dashboardEndpoints } from './dashboard';
import { financeEndpoints } from './finance';
import { groupEndpoints } from './groups';
import { listEndpoints } from './lists';
import { notificationEndpoints } from './notifications';
import { peopleEndpoints } from './people';
import { placeEndpoints } from './places';
import { reportEndpoints } from './reports';
import { sessionEndpoints } from './session';
import { signUpEndpoints } from './signUp';
import { syncCheckEndpoints } from './syncCheck';
import { taskEndpoints } from './tasks';

/** Everything the application can ask for. */
export const ENDPOINTS: Endpoint[] = [
  ...sessionEndpoints,
  ...signUpEndpoints,
  ...peopleEndpoints,
  ...commonEndpoints,
  ...syncCheckEndpoints,
  ...listEndpoints,
  ...placeEndpoints,
  ...groupEndpoints,
  ...animalEndpoints,
  ...activityEndpoints,
  ...financeEndpoints,
  ...taskEndpoints,
  ...notificationEndpoints,
  ...dashboardEndpoints,
  ...reportEndpoints,
  ...contactEndpoints,
];
