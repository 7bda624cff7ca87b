import { getAllActivityType } from '@/core/activities/activityTypes';
import { getMaintenanceType } from '@/core/activities/pastureMaintenanceTypes';
import { FormManager } from '@/core/forms/tableManager';
import { groupList } from '@/core/groups/groupList';
import { getGeneralEnum } from '@/core/lists/readChoiceLists';
import { EarTagColorManager } from '@/core/lists/tableManagers';
import { pastureList } from '@/core/pastures/pastureList';
import { RanchPreferences } from '@/core/preferences/tableManager';
import { ActivityReportsManager, CattleReports } from '@/core/reports/tableManagers';
import { getEntityTypes } from '@/core/tasks/linkableRecordTypes';
import { workerList } from '@/core/workers/workerList';
import { createSessionCheck } from '@/services/session/sessionGuard';
import { buildAction, type DatabaseLists } from '@/store/actionPayloads';
import type { DatabaseListType } from '@/store/actionTypes';
import type { Dispatch } from '@/store/store';
import { typedKeys } from '@/utils/objectsAndLists';

/**
 * Functions that read the lists in the Redux store from the database. Activities are not in the
 * store, because there are too many of them; the screens read them from the database.
 */
const listReaders: { [Type in DatabaseListType]?: () => Promise<DatabaseLists[Type] | undefined> } =
  {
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
    ACTIVITY_REPORTS: () => ActivityReportsManager.get(),
    CATTLE_REPORTS: () => CattleReports.get(),
  };

/**
 * Copies one list from the database into the Redux store. If the list can't be read, the store
 * keeps the old one.
 */
const loadList =
  (type: DatabaseListType) =>
  async (dispatch: Dispatch): Promise<void> => {
    const isCurrentSession = createSessionCheck();
    try {
      const data = await listReaders[type]?.();
      if (isCurrentSession()) dispatch(buildAction(type, { data }));
    } catch (error) {
      console.warn(`${type}: the list could not be loaded`, error);
    }
  };

/**
 * Copies all lists from the database into the Redux store again, because a download from the server
 * may have changed them.
 */
export const reloadStoreFromDatabase =
  () =>
  async (dispatch: Dispatch): Promise<void> => {
    await Promise.all(typedKeys(listReaders).map((type) => dispatch(loadList(type))));
  };
