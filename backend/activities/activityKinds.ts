import { breedingKinds } from './kinds/breeding';
import { lifeEventKinds } from './kinds/lifeEvents';
import { movementKinds } from './kinds/movements';
import { treatmentAndMaintenanceKinds } from './kinds/treatmentAndMaintenance';
import { weighingKinds } from './kinds/weighings';

/**
 * Activity kinds that have an API endpoint of their own. All other activities are sent as filled
 * forms to one shared endpoint.
 */
export const ACTIVITY_KINDS = [
  ...movementKinds,
  ...weighingKinds,
  ...breedingKinds,
  ...lifeEventKinds,
  ...treatmentAndMaintenanceKinds,
];
