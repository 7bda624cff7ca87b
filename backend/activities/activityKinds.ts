import { breedingKinds } from './kinds/breeding';
import { lifeEventKinds } from './kinds/lifeEvents';
import { movementKinds } from './kinds/movements';
import { treatmentAndMaintenanceKinds } from './kinds/treatmentAndMaintenance';
import { weighingKinds } from './kinds/weighings';

/** The kinds of activity that have a request of their own. All others are recorded by a form. */
export const ACTIVITY_KINDS = [
  ...movementKinds,
  ...weighingKinds,
  ...breedingKinds,
  ...lifeEventKinds,
  ...treatmentAndMaintenanceKinds,
];
