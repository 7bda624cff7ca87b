import { z } from 'zod';
import { toLocalDay } from '../activities/localTime';
import { CATALOGUE_CHANGED_ON } from '../catalogue/catalogueDate';
import { LIST_KINDS } from '../catalogue/defaultLists';
import { LISTS_IN_FORMS } from '../catalogue/forms';
import { definePost, type RequestContext } from '../http/endpoint';
import { text, watermark } from '../http/valueSchemas';
import { dueReminders } from '../ranch/tasks';
import type { RanchStore } from '../store/ranchStore';
import type { RecordKind } from '../store/records';

type Asking = Pick<RequestContext, 'ranch' | 'user' | 'store' | 'timeZone'>;
type Changed = (asking: Asking, since: number) => boolean;

const recordsOf =
  (...kinds: RecordKind[]): Changed =>
  ({ ranch }, since) =>
    kinds.some((kind) => ranch.count(kind, since) > 0);

/** Lists that come with the back end. */
const released: Changed = (_asking, since) => since < Date.parse(CATALOGUE_CHANGED_ON);

/** Another day has begun where somebody asks, and with it another week, month or year. */
const newDay: Changed = ({ store, timeZone }, since) => {
  const [today, known] = [store.now(), since].map((moment) =>
    toLocalDay(timeZone, new Date(moment).toISOString()),
  );
  return today !== known;
};

const eitherOf =
  (...reasons: Changed[]): Changed =>
  (asking, since) =>
    reasons.some((changed) => changed(asking, since));

/** What stands behind each table of the phone. */
const TABLES: Record<string, Changed> = {
  animal: recordsOf('animal'),
  // Reminders fall due without anybody's doing.
  notification: ({ ranch, user, store }, since) =>
    dueReminders(ranch, user.id, store.now()).some(({ changed }) => changed > since),
  calendars: recordsOf('task'),
  batches: recordsOf('batch'),
  activity: recordsOf('activity'),
  ranch: recordsOf('ranch'),
  eartagcolor: released,
  pasturess: recordsOf('pasture'),
  cattlegroups: recordsOf('group'),
  activitytype: released,
  forms: eitherOf(released, recordsOf(...LISTS_IN_FORMS)),
  maintenancetype: recordsOf('maintenanceType'),
  finance: recordsOf('finance'),
  // Phones fetch categories together with the records, under the one name.
  financedetail: recordsOf('finance', 'financeDetail'),
  entitytype: released,
  activitiesreport: released,
  cattlereport: released,
  workers: recordsOf('user'),
  dashboardmilkproductionwidget: eitherOf(recordsOf('activity'), newDay),
  ...Object.fromEntries(LIST_KINDS.map((kind) => [kind.toLowerCase(), recordsOf(kind)])),
};

const changedTables = (asking: Asking, asked: { tableName: string; lastSyncedAt: number }[]) =>
  asked
    .filter(({ tableName, lastSyncedAt }) =>
      TABLES[tableName.toLowerCase()]?.(asking, lastSyncedAt),
    )
    .map(({ tableName }) => (tableName === 'financeDetail' ? 'finance' : tableName));

/** Phones never say how old their preferences are, so they are named after each change. */
const unasked = (ranch: RanchStore, asked: { tableName: string; lastSyncedAt: number }[]) => {
  const lastSync = asked.find(({ tableName }) => tableName === 'UISync');
  const since =
    lastSync?.lastSyncedAt ?? Math.max(...asked.map(({ lastSyncedAt }) => lastSyncedAt));
  const { preferencesChanged } = ranch.getOrThrow('ranch', ranch.id);
  return preferencesChanged > since ? ['userPreferences'] : [];
};

export const syncCheckEndpoints = [
  definePost(
    '/common/offline-sync-check',
    {
      body: z.strictObject({
        offlineSyncUpdates: z.array(z.strictObject({ tableName: text, lastSyncedAt: watermark })),
      }),
    },
    (call) => {
      const { offlineSyncUpdates: asked } = call.body;
      const changed = changedTables(call, asked);
      // A question about a single table is about that one only.
      return asked.length > 1 ? [...new Set([...changed, ...unasked(call.ranch, asked)])] : changed;
    },
  ),
];
