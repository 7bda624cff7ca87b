import { COMMON_ENUMS, type ListKind } from '@/constants/choiceLists';
import { getBatches } from '@/core/activities/activityBatches';
import { pullActivityTypes } from '@/core/activities/activityTypes';
import { pullMaintenanceTypes } from '@/core/activities/pastureMaintenanceTypes';
import { pullActivities } from '@/core/activities/pull';
import { pullAnimals } from '@/core/animals/pull';
import { pullFinance } from '@/core/finance/pull';
import { pullForms } from '@/core/forms/pull';
import { groupList } from '@/core/groups/groupList';
import { pullEarTagColors, pullListValues, pullRanches } from '@/core/lists/pull';
import { pullMilkProduction } from '@/core/milk/pullAndReadMilkProductionChart';
import { getAllNotification } from '@/core/notifications/pull';
import { pastureList } from '@/core/pastures/pastureList';
import { pullPreferences } from '@/core/preferences/pull';
import { pullActivityReports, pullCattleReports } from '@/core/reports/pull';
import { getUpdateUser } from '@/core/session/accountRequests';
import { saveDeviceIds } from '@/core/session/registerDeviceForPushNotifications';
import { pullEntityTypes } from '@/core/tasks/linkableRecordTypes';
import { pullTasks } from '@/core/tasks/pull';
import { workerList } from '@/core/workers/workerList';
import { watermarks } from '@/database/pullWatermarks';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import { api } from '@/services/api';
import { requireSuccess } from '@/services/http/responseEnvelopeAndErrors';
import { createSessionGuard, SessionEndedError } from '@/services/session/sessionGuard';
import { type Dispatch, store } from '@/store/store';
import { getLocalDateTime } from '@/utils/formatDates';
import { convertDates } from '@/utils/formatDatesForServer';
import { reloadStoreFromDatabase } from './reloadStoreFromDatabase';

/**
 * Lists that users can change only while the phone has a connection. The app downloads them but
 * never has unsent changes for them.
 */
const listsEditedOnline = [pastureList, groupList, workerList];

interface TableGroup {
  /** Name of the database table in the server's list of changed tables. */
  tables: readonly string[];
  /** Downloads the changes of these database tables from the server and stores them. */
  pull(changed: string[]): Promise<unknown>;
}

const singleTable = (name: string, pull: () => Promise<unknown>): TableGroup => ({
  tables: [name],
  pull,
});

/**
 * The app downloads the changes of these database tables one after another. Animals come before
 * activities, because activities refer to animals.
 */
const animalTables: TableGroup[] = [
  singleTable('animal', pullAnimals),
  singleTable('batches', getBatches),
  singleTable('activity', pullActivities),
];

/**
 * The app downloads the changes of these database tables one after another. Tasks come before
 * notifications, because deleting a task also deletes its notification.
 */
const taskTables: TableGroup[] = [
  singleTable('calendars', pullTasks),
  singleTable('notification', () => store.dispatch(getAllNotification())),
];

const financeTables: TableGroup = {
  tables: ['finance', 'financeType', 'financeDetail'],
  pull: pullFinance,
};

/**
 * Small database tables. The app downloads their changes at the same time as those of the animals.
 */
const listTables: TableGroup[] = [
  singleTable('activityType', pullActivityTypes),
  singleTable('maintenanceType', pullMaintenanceTypes),
  singleTable('forms', pullForms),
  ...listsEditedOnline.map(({ key, pull }) => singleTable(key, pull)),
  singleTable('earTagColor', pullEarTagColors),
  singleTable('ranch', pullRanches),
  singleTable('userPreferences', pullPreferences),
  singleTable('entityType', pullEntityTypes),
  singleTable('dashboardMilkProductionWidget', pullMilkProduction),
  singleTable('activitiesReport', pullActivityReports),
  singleTable('cattleReport', pullCattleReports),
  {
    tables: COMMON_ENUMS,
    pull: (changed) => pullListValues(changed as ListKind[]),
  },
];

/**
 * Downloads the changes of several database tables. If this fails, logs the error and returns
 * false; the next sync then downloads these changes again.
 */
async function pullGroup(
  { tables, pull }: TableGroup,
  tablesToPull: Set<string>,
): Promise<boolean> {
  const changed = tables.filter((name) => tablesToPull.has(name));
  if (changed.length === 0) return true;
  try {
    await pull(changed);
    return true;
  } catch (error) {
    if (error instanceof SessionEndedError) throw error;
    console.warn(`${changed} could not be pulled`, error);
    return false;
  }
}

async function pullInSequence(groups: TableGroup[], tablesToPull: Set<string>): Promise<boolean> {
  let allPulled = true;
  for (const group of groups) allPulled = (await pullGroup(group, tablesToPull)) && allPulled;
  return allPulled;
}

/** Asks the server which database tables have changed since the phone's last download. */
async function requestChangedTables(
  offlineSyncUpdates: { tableName: string; lastSyncedAt: string }[],
) {
  const start = Date.now();
  const { result } = requireSuccess(await api.OFFLINE_SYNC_CHECK({ offlineSyncUpdates }));
  const end = Date.now();
  getOffBoarding({
    eventName: 'Mobile_API_Request_offline_sync_check',
    eventDescription: {
      duration: `in ${end - start} milli seconds`,
      start_time: getLocalDateTime(start),
      end_time: getLocalDateTime(end),
    },
  });
  return result ?? [];
}

/**
 * Returns the database tables whose changes the app must download: those that have changed on the
 * server, and those that were never downloaded completely.
 */
async function findTablesToPull(): Promise<Set<string>> {
  const tableWatermarks = await watermarks.all();
  const tablesWithWatermark = new Set(tableWatermarks.map(({ tableName }) => tableName));
  const sentWatermarks = convertDates(tableWatermarks);
  const changed = sentWatermarks.length > 0 ? await requestChangedTables(sentWatermarks) : [];
  const changedNames = new Set(changed.map((name) => name.toLowerCase()));
  // The number of unread notifications is only sent with the notifications. It also changes when a
  // task is deleted, postponed or assigned to another user.
  if (changedNames.has('calendars')) changedNames.add('notification');
  return new Set(
    [...animalTables, ...taskTables, financeTables, ...listTables]
      .flatMap(({ tables }) => tables)
      .filter((name) => !tablesWithWatermark.has(name) || changedNames.has(name.toLowerCase())),
  );
}

/**
 * Downloads the small database tables and shows their data at once, because the first download of
 * the animals may take minutes.
 */
async function pullLists(dispatch: Dispatch, tablesToPull: Set<string>): Promise<boolean> {
  const outcomes = await Promise.all(listTables.map((group) => pullGroup(group, tablesToPull)));
  await dispatch(reloadStoreFromDatabase());
  return outcomes.every(Boolean);
}

/**
 * Downloads all changes from the server and shows them. Returns false if a part of them could not
 * be downloaded.
 */
export async function pullAllChanges(dispatch: Dispatch): Promise<boolean> {
  const stillSignedIn = createSessionGuard();
  const userUpdated = await dispatch(getUpdateUser()).then(
    () => true,
    () => false,
  );
  // The registration at the sign-in fails if the connection breaks, or if the push notification
  // service has not given the phone an id yet.
  if (userUpdated) void dispatch(saveDeviceIds(store.getState().user.userInfo?.deviceIds));
  const tables = await findTablesToPull().catch((error) => {
    console.warn('The changed tables could not be requested', error);
  });
  stillSignedIn();
  if (!tables) {
    await dispatch(reloadStoreFromDatabase());
    return false;
  }
  const outcomes = await Promise.all([
    pullLists(dispatch, tables),
    pullInSequence(animalTables, tables),
    pullInSequence(taskTables, tables),
    pullGroup(financeTables, tables),
  ]);
  stillSignedIn();
  return userUpdated && outcomes.every(Boolean);
}
