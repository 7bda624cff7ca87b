import { getAllActivityType } from '@/core/activities/activityTypes';
import { getMaintenanceType } from '@/core/activities/maintenanceTypes';
import { FormManager } from '@/core/forms/table';
import { groupList } from '@/core/groups/actions';
import { EarTagColorManager } from '@/core/lists/pull';
import { getGeneralEnum } from '@/core/lists/values';
import { pastureList } from '@/core/pastures/actions';
import { RanchPreferences } from '@/core/preferences/table';
import { ActivityReports, CattleReports } from '@/core/reports/catalogues';
import { getEntityTypes } from '@/core/tasks/entityTypes';
import { workerList } from '@/core/workers/actions';
import { createSessionCheck } from '@/services/session/sessionGuard';
import type { DatabaseListType } from '@/store/actionTypes';
import { buildAction, type DatabaseLists } from '@/store/payloads';
import type { Dispatch } from '@/store/store';
import { typedKeys } from '@/utils/typedKeys';

/**
 * Where the rows of each of the store's lists come from. Activities and their batches are too many to
 * be held there: who shows some asks the database for those.
 */
const sources: { [Type in DatabaseListType]?: () => Promise<DatabaseLists[Type] | undefined> } = {
  ACTIVITIES_TYPE: getAllActivityType,
  PASTURE_MAINTENANCE_TYPE: getMaintenanceType,
  ACTIVITIES_FROM: FormManager.all,
  PASTURE: pastureList.get,
  GROUP: groupList.get,
  WORKER: workerList.get,
  EAR_TAG_COLOR: EarTagColorManager.all,
  GENERAL_COMMON_ENUM: getGeneralEnum,
  USER_PREFERENCES: RanchPreferences.get,
  GET_ENTITY_TYPE: getEntityTypes,
  ACTIVITY_REPORTS: () => ActivityReports.get(),
  CATTLE_REPORTS: () => CattleReports.get(),
};

/** Fills one list of the store from the database; it stays as it was when that cannot be read. */
const fill =
  (type: DatabaseListType) =>
  async (dispatch: Dispatch): Promise<void> => {
    const stillSignedIn = createSessionCheck();
    try {
      const data = await sources[type]?.();
      if (stillSignedIn()) dispatch(buildAction(type, { data }));
    } catch (error) {
      console.warn(`${type}: the list could not be filled`, error);
    }
  };

/** Fills all lists of the store that other phones may have changed. */
export const reloadStore =
  () =>
  async (dispatch: Dispatch): Promise<void> => {
    await Promise.all(typedKeys(sources).map((type) => dispatch(fill(type))));
  };
