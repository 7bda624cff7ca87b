import { endOfDay } from 'date-fns/endOfDay';
import { and, desc, eq, inArray, lte, max, ne, notInArray, type SQL, sql } from 'drizzle-orm';
import { ACTIVITY_TYPE_ID, type ActivityTypeId } from '@/constants/activityKinds';
import { activityTrackerCards } from '@/constants/activityTrackerCards';
import { breedStatusIds, statusIds } from '@/constants/animals';
import { morphStatus } from '@/constants/tasks';
import { database } from '@/database/database';
import { breedingMovement, calvingActivity } from '@/database/tables/activityTables';
import { animal } from '@/database/tables/animalsAndRanch';
import { metaData } from '@/database/tables/lastPullTimes';
import { calendarEntity, calendars } from '@/database/tables/tasks';
import type { Animal, AnimalAlert, CowDueForCalving, DueActivity } from '@/store/recordTypes';
import { groupBy } from '@/utils/objectsAndLists';
import { syncedActivityKinds } from '../activities/syncedActivityKinds';
import { getTaskByServerId } from '../tasks/storedTasks';
import {
  defineLatestActivityColumns,
  extendAnimalsWithLatestActivities,
} from './joinAnimalsWithLatestActivities';
import { AnimalManager } from './tableManager';

const exactTodayDateHandler = () => endOfDay(new Date()).getTime();

const { taskTypeDesc, statusId, entityId, entityName, calendar_id } = calendarEntity;

/** SQL for the time up to which this phone has pulled the tasks. */
const tasksPulledUpTo = sql`(SELECT ${metaData.last_modifed} FROM ${metaData}
  WHERE ${metaData.table_name} = 'calendars')`;

/**
 * Leaves out animals whose activity was recorded after it was planned. The server removes these
 * animals from the task as soon as it receives the activity, so this applies only until the activity
 * was sent and newer tasks were pulled.
 */
const isNotRecordedYet = () =>
  syncedActivityKinds.flatMap(({ typeId, manager: { table } }) =>
    'animalId' in table
      ? sql`NOT (${taskTypeDesc} = ${String(typeId)} AND EXISTS (
          SELECT 1 FROM ${table} WHERE ${table.animalId} = ${entityId}
            AND ${table.activityCreatedOn} > ${calendars.created_at}
            AND (${table.sv_id} = 0 OR ${table.activityCreatedOn} > ${tasksPulledUpTo})))`
      : [],
  );

/** Selects the open tasks that the server has planned for animals. */
const selectPlannedActivities = (...conditions: SQL[]) =>
  database.read
    .select({ animalId: entityId, activity: taskTypeDesc, dueDate: calendars.dueDate })
    .from(calendarEntity)
    .innerJoin(calendars, eq(calendars.id, calendar_id))
    .where(
      and(
        eq(entityName, 'Cattle'),
        eq(calendars.isSystemGenerated, 1),
        eq(calendars.isDeleted, false),
        // Older versions of the app complete an automatic task as a whole: only the task gets the
        // status "completed", not its animals.
        ne(calendars.taskStatusId, morphStatus.COMPLETED),
        ...isNotRecordedYet(),
        ...conditions,
      ),
    );

const isDueByToday = () => lte(calendars.dueDate, exactTodayDateHandler());

const findAnimalsOf = (plans: { animalId: number }[]) =>
  AnimalManager.byServerIds(plans.map(({ animalId }) => animalId));

const MAX_CALVINGS = 5;

/**
 * Leaves out cows that a pregnancy check has found open. The server removes their calvings from its
 * plan as soon as it receives the check.
 */
const isNotOpen = () =>
  notInArray(
    entityId,
    database.read
      .select({ id: animal.sv_id })
      .from(animal)
      .where(eq(animal.breedStatusId, breedStatusIds.Open)),
  );

async function findCalvingCows(...conditions: SQL[]): Promise<CowDueForCalving[]> {
  const plans = await selectPlannedActivities(
    eq(statusId, morphStatus.PENDING),
    eq(taskTypeDesc, String(ACTIVITY_TYPE_ID.calving)),
    isNotOpen(),
    ...conditions,
  )
    .orderBy(calendars.dueDate)
    .limit(MAX_CALVINGS);
  const dueDates = new Map(plans.map(({ animalId, dueDate }) => [animalId, dueDate]));
  const cows = await extendAnimalsWithLatestActivities<
    Omit<CowDueForCalving, keyof Animal | 'dueDate'>
  >(await findAnimalsOf(plans), [
    defineLatestActivityColumns(breedingMovement, (row) => ({
      breedingMethod: row.breedingMethod,
      breedingActivityDate: row.activityDate,
    })),
    defineLatestActivityColumns(calvingActivity, (row) => ({
      lastCalvingDate: row.activityDate,
    })),
  ]);
  return cows.map((cow) => ({ ...cow, dueDate: dueDates.get(cow.sv_id) ?? null }));
}

/** Returns the cows that will calve next, with their last breeding and calving. */
export const getCalvingCows = () => findCalvingCows();

/** Returns the planned calving of one animal, or an empty list. */
export const getPlannedCalvingOfAnimal = (animalServerId: number) =>
  findCalvingCows(eq(entityId, animalServerId));

/**
 * Returns the due activities for the activity tracker on the dashboard, each with the active
 * animals that need the activity.
 */
export async function getActivitiesTracker(): Promise<DueActivity[]> {
  const { PENDING, IN_PROGRESS, IGNORED } = morphStatus;
  const plans = await selectPlannedActivities(
    inArray(statusId, [PENDING, IN_PROGRESS, IGNORED]),
    inArray(
      taskTypeDesc,
      activityTrackerCards.map((card) => String(card.taskTypeDesc)),
    ),
    isDueByToday(),
  ).orderBy(calendars.dueDate);
  const active = new Map(
    (await findAnimalsOf(plans))
      .filter((row) => row.animalStatusId === statusIds.Active && !row.isDeleted)
      .map((row) => [row.sv_id, row]),
  );
  const byActivity = groupBy(plans, ({ activity }) => activity);
  return activityTrackerCards.map((card) => {
    const due = byActivity.get(String(card.taskTypeDesc)) ?? [];
    const ids = new Set(due.map(({ animalId }) => animalId));
    const animals = [...ids].flatMap((id) => active.get(id) ?? []);
    return { ...card, count: animals.length, animals };
  });
}

const MAX_ALERTS = 5;

/**
 * Selects animals with an activity that is due today or overdue, for the alerts on the dashboard.
 * The alert with the newest task comes first.
 */
const selectAlerts = (...conditions: SQL[]) =>
  selectPlannedActivities(
    eq(statusId, morphStatus.PENDING),
    notInArray(taskTypeDesc, ['0', String(ACTIVITY_TYPE_ID.calving)]),
    isDueByToday(),
    ...conditions,
  )
    // An animal can have several tasks for the same activity. They are shown as one alert, and
    // completing it completes all of these tasks.
    .groupBy(entityId, taskTypeDesc)
    .orderBy(desc(max(calendars.created_at)), desc(max(calendars.sv_id)));

async function toAlerts(plans: { animalId: number; activity: string | null }[]) {
  const animals = new Map((await findAnimalsOf(plans)).map((row) => [row.sv_id, row]));
  return plans.flatMap(({ animalId, activity }): AnimalAlert[] => {
    const row = animals.get(animalId);
    return row ? [{ ...row, taskTypeDesc: Number(activity) as ActivityTypeId }] : [];
  });
}

/** Returns the newest activity alerts of the whole ranch. */
export const getActivitiesAlert = async () => toAlerts(await selectAlerts().limit(MAX_ALERTS));

/** Returns all activity alerts of one animal. */
export const getActivityAlertsOfAnimal = async (animalServerId: number) =>
  toAlerts(await selectAlerts(eq(entityId, animalServerId)));

/**
 * Returns those of the animals for which an automatic task is still open. Leaves out animals for
 * which users have done or ignored the activity, and animals that the server has removed from the
 * task. Tasks that users have created always apply to all of their animals.
 */
export async function filterAnimalsWithOpenTask(taskServerId: number, animals: Animal[]) {
  const task = await getTaskByServerId(taskServerId);
  if (!task?.isSystemGenerated) return animals;
  const open = await selectPlannedActivities(
    eq(calendars.sv_id, taskServerId),
    notInArray(statusId, [morphStatus.COMPLETED, morphStatus.IGNORED]),
  );
  const openIds = new Set(open.map(({ animalId }) => animalId));
  return animals.filter(({ sv_id }) => openIds.has(sv_id));
}
