import { z } from 'zod';
import { toLocalDay } from '../activities/localTime';
import { LIST_NAMES_IN_FORMS } from '../catalogue/activityForms';
import { BUILT_IN_LISTS_CHANGED_ON } from '../catalogue/builtInListsChangedOn';
import { LIST_KINDS } from '../catalogue/defaultOptionLists';
import { definePostEndpoint, type RequestContext } from '../http/defineEndpoint';
import { text, watermark } from '../http/valueSchemas';
import { planAutomaticTasks } from '../ranch/automaticTasks';
import { findDueReminders } from '../ranch/tasksAndReminders';
import type { RanchStore } from '../store/ranchStore';
import type { RecordKind } from '../store/recordTypes';

type CheckContext = Pick<RequestContext, 'ranch' | 'user' | 'store' | 'timeZone'>;
/**
 * Returns whether the data of a table in the phone's database has changed on the server since a
 * time.
 */
type HasChanged = (context: CheckContext, since: number) => boolean;

const recordsChanged =
  (...kinds: RecordKind[]): HasChanged =>
  ({ ranch }, since) =>
    kinds.some((kind) => ranch.count(kind, since) > 0);

/** Returns whether the lists in the server's source code have changed since a time. */
const catalogueChanged: HasChanged = (_context, since) =>
  since < Date.parse(BUILT_IN_LISTS_CHANGED_ON);

/**
 * Returns whether a new day has begun in the user's time zone since a time. The charts by day, week
 * and month then need new data.
 */
const dayChanged: HasChanged = ({ store, timeZone }, since) => {
  const [today, lastDay] = [store.now(), since].map((moment) =>
    toLocalDay(timeZone, new Date(moment).toISOString()),
  );
  return today !== lastDay;
};

const anyOf =
  (...checks: HasChanged[]): HasChanged =>
  (context, since) =>
    checks.some((hasChanged) => hasChanged(context, since));

/**
 * For each table of the phone's database, a function that checks whether the server has newer data.
 * The keys are the table names in lower case.
 */
const CHANGE_CHECKS: Record<string, HasChanged> = {
  animal: recordsChanged('animal'),
  // The notifications also count as changed when the time of a reminder has come.
  notification: ({ ranch, user, store }, since) =>
    findDueReminders(ranch, user.id, store.now()).some(({ changed }) => changed > since),
  calendars: recordsChanged('task'),
  batches: recordsChanged('batch'),
  activity: recordsChanged('activity'),
  ranch: recordsChanged('ranch'),
  eartagcolor: catalogueChanged,
  pasturess: recordsChanged('pasture'),
  cattlegroups: recordsChanged('group'),
  activitytype: catalogueChanged,
  forms: anyOf(catalogueChanged, recordsChanged(...LIST_NAMES_IN_FORMS)),
  maintenancetype: recordsChanged('maintenanceType'),
  finance: recordsChanged('finance'),
  // The table of finance categories also counts as changed if a finance record has changed, because
  // the app pulls categories and finance records together.
  financedetail: recordsChanged('finance', 'financeDetail'),
  entitytype: catalogueChanged,
  activitiesreport: catalogueChanged,
  cattlereport: catalogueChanged,
  workers: recordsChanged('user'),
  dashboardmilkproductionwidget: anyOf(recordsChanged('activity', 'animal'), dayChanged),
  ...Object.fromEntries(LIST_KINDS.map((kind) => [kind.toLowerCase(), recordsChanged(kind)])),
};

interface TableSyncTime {
  tableName: string;
  lastSyncedAt: number;
}

const findChangedTables = (context: CheckContext, tables: TableSyncTime[]) =>
  tables
    .filter(({ tableName, lastSyncedAt }) =>
      CHANGE_CHECKS[tableName.toLowerCase()]?.(context, lastSyncedAt),
    )
    .map(({ tableName }) => (tableName === 'financeDetail' ? 'finance' : tableName));

/**
 * Returns `['userPreferences']` if the preferences have changed since the app's last sync. The app
 * doesn't send the time when it last pulled the preferences, so the times for the other tables are
 * used.
 */
const findChangedPreferences = (ranch: RanchStore, tables: TableSyncTime[]) => {
  const lastSync = tables.find(({ tableName }) => tableName === 'UISync');
  const since =
    lastSync?.lastSyncedAt ?? Math.max(...tables.map(({ lastSyncedAt }) => lastSyncedAt));
  const { preferencesChanged } = ranch.getOrThrow('ranch', ranch.id);
  return preferencesChanged > since ? ['userPreferences'] : [];
};

export const changedTablesEndpoints = [
  definePostEndpoint(
    '/common/offline-sync-check',
    {
      body: z.strictObject({
        offlineSyncUpdates: z.array(z.strictObject({ tableName: text, lastSyncedAt: watermark })),
      }),
    },
    (request) => {
      planAutomaticTasks(request.ranch, request.store.now());
      const { offlineSyncUpdates: tables } = request.body;
      const changedTables = findChangedTables(request, tables);
      // If the app asks about a single table, the response must not contain the name of another
      // table.
      if (tables.length <= 1) return changedTables;
      return [...new Set([...changedTables, ...findChangedPreferences(request.ranch, tables)])];
    },
  ),
];
