import { breedingActivityKinds } from './kinds/breeding';
import { movementActivityKinds } from './kinds/movements';
import { lifeEventActivityKinds } from './kinds/saleDeathCastrationPromotion';
import { treatmentAndMaintenanceActivityKinds } from './kinds/treatmentAndMaintenance';
import { weighingActivityKinds } from './kinds/weighings';

/**
 * Activity kinds that have an API endpoint of their own. All other activities are sent as filled
 * forms to one shared endpoint.
 */
export const ACTIVITY_KINDS_WITH_OWN_ENDPOINT = [
  ...movementActivityKinds,
  ...weighingActivityKinds,
  ...breedingActivityKinds,
  ...lifeEventActivityKinds,
  ...treatmentAndMaintenanceActivityKinds,
];
