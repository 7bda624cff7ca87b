import { database } from '@/database/database';
import { device } from '@/platform/device';
import { createAsyncAction } from '@/store/asyncAction';
import type { DashboardPart } from '@/store/recordTypes';
import type { Dispatch, State } from '@/store/store';
import { formattedDate_YYYY_MM_DD } from '@/utils/formatDates';
import { typedKeys } from '@/utils/objectsAndLists';
import { createAsyncQueue } from '@/utils/promises';
import { dashboardLatestActivities } from '../activities/readActivityHistory';
import {
  getActivitiesAlert,
  getActivitiesTracker,
  getCalvingCows,
} from '../animals/animalsWithDueActivities';
import { getHerdCounts } from '../animals/herdQueries';
import { getCowsToMilkByHour, getDryCows } from '../milk/dryAndMilkingCows';
import { getMilkProductionChart } from '../milk/pullAndReadMilkProductionChart';
import { getOpenTasksNearestToToday } from '../tasks/storedTasks';

export const getDashboardLatestActivities = createAsyncAction(
  'GET_DASHBOARD_LATEST_ACTIVITIES',
  dashboardLatestActivities,
);

const storeResult = { success: <Rows>(rows: Rows) => rows };

export const getCalving = createAsyncAction('GET_CALVING_COWS', getCalvingCows, storeResult);

export const getActivityTracker = createAsyncAction(
  'GET_ACTIVITY_TRACKER',
  getActivitiesTracker,
  storeResult,
);

export const getActivityAlert = createAsyncAction(
  'GET_ACTIVITY_ALERT',
  getActivitiesAlert,
  storeResult,
);

/** Counts the animals for the herd chart of the dashboard. */
const filterAnimals = createAsyncAction('CHART_FILTER', getHerdCounts, {
  success: (response) => ({ response }),
});

const getMilkProductionWidget = createAsyncAction(
  'GET_MILK_PRODUCTION_WIDGET',
  getMilkProductionChart,
);

const getDryPeriodWidget = createAsyncAction('GET_DRY_PERIOD_WIDGET', () => getDryCows());

const getCowsReadyForMilkingWidget = createAsyncAction(
  'GET_COWS_READY_FOR_MILKING_WIDGET',
  getCowsToMilkByHour,
);

const getTaskWidgetAlert = createAsyncAction(
  'GET_DASHBOARD_TASK_WIDGET',
  getOpenTasksNearestToToday,
);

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
 * Reads all data of the dashboard from the local database. Does nothing if the last refresh was
 * successful and the database, the day and the time zone have not changed since.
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
