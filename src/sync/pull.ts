import { COMMON_ENUMS, type ListKind } from '@/constants/listKinds';
import { pullActivityTypes } from '@/core/activities/activityTypes';
import { getBatches } from '@/core/activities/batches';
import { pullMaintenanceTypes } from '@/core/activities/maintenanceTypes';
import { pullActivities } from '@/core/activities/pull';
import { pullAnimals } from '@/core/animals/pull';
import { pullFinance } from '@/core/finance/pull';
import { pullForms } from '@/core/forms/pull';
import { pullEarTagColors, pullListValues, pullRanches } from '@/core/lists/pull';
import { pullMilkFigures } from '@/core/milk/figures';
import { getAllNotification } from '@/core/notifications/actions';
import { pullPreferences } from '@/core/preferences/pull';
import { pullActivityReports, pullCattleReports } from '@/core/reports/catalogues';
import { getUpdateUser } from '@/core/session/session';
import { pullEntityTypes } from '@/core/tasks/entityTypes';
import { pullTasks } from '@/core/tasks/pull';
import { watermarks } from '@/database/watermarks';
import { getOffBoarding } from '@/services/analytics/events';
import { api } from '@/services/api';
import { requireSuccess } from '@/services/http/responseEnvelope';
import { createSessionGuard, SessionEnded } from '@/services/session/sessionGuard';
import { type Dispatch, store } from '@/store/store';
import { convertDates, getLocalDateTime } from '@/utils/dates';
import { reloadStore } from './reloadStore';
import { serverOwnedLists } from './serverOwnedLists';

interface Fetch {
  /** The names by which the back end's sync check tells that there is something to fetch. */
  tables: readonly string[];
  /** Brings what has changed in these of its tables. */
  fetch(changed: string[]): Promise<unknown>;
}

const table = (name: string, fetch: () => Promise<unknown>): Fetch => ({ tables: [name], fetch });

/** The herd and what is done to it, in this order, since activities name animals. */
const herd: Fetch[] = [
  table('animal', pullAnimals),
  table('batches', getBatches),
  table('activity', pullActivities),
];

/** A deleted task takes its notification with it, so that must not come before. */
const calendar: Fetch[] = [
  table('calendars', pullTasks),
  table('notification', () => store.dispatch(getAllNotification())),
];

const money: Fetch = { tables: ['finance', 'financeType', 'financeDetail'], fetch: pullFinance };

/** Small lists, fetched beside the herd. */
const lists: Fetch[] = [
  table('activityType', pullActivityTypes),
  table('maintenanceType', pullMaintenanceTypes),
  table('forms', pullForms),
  ...serverOwnedLists.map(({ key, pull }) => table(key, pull)),
  table('earTagColor', pullEarTagColors),
  table('ranch', pullRanches),
  table('userPreferences', pullPreferences),
  table('entityType', pullEntityTypes),
  table('dashboardMilkProductionWidget', pullMilkFigures),
  table('activitiesReport', pullActivityReports),
  table('cattleReport', pullCattleReports),
  {
    tables: COMMON_ENUMS,
    fetch: (changed) => pullListValues(changed as ListKind[]),
  },
];

/** A failed fetch is told in the log and asked again at the next sync; the others go on. */
async function run({ tables, fetch }: Fetch, due: Set<string>): Promise<boolean> {
  const changed = tables.filter((name) => due.has(name));
  if (changed.length === 0) return true;
  try {
    await fetch(changed);
    return true;
  } catch (error) {
    if (error instanceof SessionEnded) throw error;
    console.warn(`${changed} could not be brought up to date`, error);
    return false;
  }
}

async function inTheirOrder(fetches: Fetch[], due: Set<string>): Promise<boolean> {
  let everything = true;
  for (const fetch of fetches) everything = (await run(fetch, due)) && everything;
  return everything;
}

/** Asks the back end which tables have changed since their marks. */
async function changedSince(offlineSyncUpdates: { tableName: string; lastSyncedAt: string }[]) {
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

/** The tables to fetch: those that have changed, and those that have never come whole. */
async function due(): Promise<Set<string>> {
  const marks = await watermarks.all();
  const marked = new Set(marks.map(({ tableName }) => tableName));
  const known = convertDates(marks);
  const changed = known.length > 0 ? await changedSince(known) : [];
  const named = new Set(changed.map((name) => name.toLowerCase()));
  return new Set(
    [...herd, ...calendar, money, ...lists]
      .flatMap(({ tables }) => tables)
      .filter((name) => !marked.has(name) || named.has(name.toLowerCase())),
  );
}

/** Lists are shown as soon as they are here: the first herd may take minutes. */
async function bringLists(dispatch: Dispatch, due: Set<string>): Promise<boolean> {
  const outcomes = await Promise.all(lists.map((fetch) => run(fetch, due)));
  await dispatch(reloadStore());
  return outcomes.every(Boolean);
}

/**
 * Brings the phone up to date with the back end and fills the store; false when anything could not
 * be fetched.
 */
export async function pullAllChanges(dispatch: Dispatch): Promise<boolean> {
  const stillSignedIn = createSessionGuard();
  const refreshed = await dispatch(getUpdateUser()).then(
    () => true,
    () => false,
  );
  const tables = await due().catch((error) => {
    console.warn('What has changed could not be asked', error);
  });
  stillSignedIn();
  if (!tables) {
    await dispatch(reloadStore());
    return false;
  }
  const outcomes = await Promise.all([
    bringLists(dispatch, tables),
    inTheirOrder(herd, tables),
    inTheirOrder(calendar, tables),
    run(money, tables),
  ]);
  stillSignedIn();
  return refreshed && outcomes.every(Boolean);
}
