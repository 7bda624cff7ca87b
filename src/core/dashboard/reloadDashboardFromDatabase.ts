import { database } from '@/database/database';
import { device } from '@/platform/device';
import type { DashboardPart } from '@/store/recordTypes';
import type { Dispatch, State } from '@/store/store';
import { createAsyncQueue } from '@/utils/asyncQueue';
import { formattedDate_YYYY_MM_DD } from '@/utils/dates';
import { typedKeys } from '@/utils/typedKeys';
import { getDashboardLatestActivities } from '../activities/latestActivitiesAndMaintenanceTypes';
import {
  filterAnimals,
  getActivityAlert,
  getActivityTracker,
  getCalving,
} from '../animals/onlineEditsAndDashboard';
import {
  getCowsReadyForMilkingWidget,
  getDryPeriodWidget,
  getMilkProductionWidget,
} from '../milk/loadDashboardWidgets';
import { getTaskWidgetAlert } from '../tasks/actions';

const parts: Record<DashboardPart, () => (dispatch: Dispatch) => Promise<unknown>> = {
  latest: getDashboardLatestActivities,
  alerts: getActivityAlert,
  tasks: getTaskWidgetAlert,
  tracker: getActivityTracker,
  calving: getCalving,
  milk: getMilkProductionWidget,
  dryCows: getDryPeriodWidget,
  milking: getCowsReadyForMilkingWidget,
  herd: filterAnimals,
};
const partNames = typedKeys(parts);

const refreshQueue = createAsyncQueue();

/**
 * Reads all data of the dashboard from the local database. Does nothing if the database, the day
 * and the time zone have not changed since the last refresh.
 */
export const reloadDashboardFromDatabase = () => (dispatch: Dispatch, getState: () => State) =>
  refreshQueue(async (): Promise<void> => {
    const { readOf, failed } = getState().dashboard;
    const now = `${formattedDate_YYYY_MM_DD(new Date())} ${device.timeZone} ${database.writeCount()}`;
    if (readOf === now && failed.length === 0) return;
    const outcomes = await Promise.allSettled(partNames.map((name) => dispatch(parts[name]())));
    const { sync, animal } = getState();
    // The dashboard shows a spinner until the first sync has stored animals or has ended.
    const waitsForAnimals =
      sync.loading && sync.lastSyncTime === '' && animal.animalChart.length === 0;
    dispatch({
      type: 'DASHBOARD_READ',
      payload: {
        readOf: waitsForAnimals ? '' : now,
        failed: partNames.filter((_, at) => outcomes[at]?.status === 'rejected'),
      },
    });
  });
