import { database } from '@/database/database';
import { device } from '@/platform/device';
import type { DashboardPart } from '@/store/rows';
import type { Dispatch, State } from '@/store/store';
import { formattedDate_YYYY_MM_DD } from '@/utils/dates';
import { createTaskQueue } from '@/utils/taskQueue';
import { typedKeys } from '@/utils/typedKeys';
import { getDashboardLatestActivities } from '../activities/actions';
import {
  filterAnimals,
  getActivityAlert,
  getActivityTracker,
  getCalving,
} from '../animals/actions';
import {
  getCowsReadyForMilkingWidget,
  getDryPeriodWidget,
  getMilkProductionWidget,
} from '../milk/actions';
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
const names = typedKeys(parts);

const oneAfterAnother = createTaskQueue();

/**
 * Brings the dashboard up to date with the phone. Nothing is read as long as nothing was stored and
 * it is the same day in the same zone.
 */
export const refreshDashboard = () => (dispatch: Dispatch, getState: () => State) =>
  oneAfterAnother(async (): Promise<void> => {
    const { readOf, failed } = getState().dashboard;
    const now = `${formattedDate_YYYY_MM_DD(new Date())} ${device.timeZone} ${database.writeCount()}`;
    if (readOf === now && failed.length === 0) return;
    const outcomes = await Promise.allSettled(names.map((name) => dispatch(parts[name]())));
    dispatch({
      type: 'DASHBOARD_READ',
      payload: {
        readOf: now,
        failed: names.filter((_, at) => outcomes[at]?.status === 'rejected'),
      },
    });
  });
