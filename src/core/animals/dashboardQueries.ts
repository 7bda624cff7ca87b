import { and, count, desc, eq, inArray, lte, max, ne, notInArray, type SQL } from 'drizzle-orm';
import { ACTIVITY_ID, type ActivityTypeId } from '@/constants/activities';
import { activityTrackerCards } from '@/constants/activityTrackerCards';
import { morphStatus, statusIds } from '@/constants/serverIds';
import { database } from '@/database/database';
import { breedingMovement, calvingActivity } from '@/database/tables/activities';
import { animal } from '@/database/tables/ranch';
import { calendarEntity, calendars } from '@/database/tables/schedule';
import type { Animal, AnimalAlert, CalvingCow, HerdCount, TrackedActivity } from '@/store/rows';
import { exactTodayDateHandler } from '@/utils/dates';
import { groupBy } from '@/utils/groupBy';
import { latestActivityColumns, withLatestActivities } from './latestActivities';
import { AnimalManager } from './tableManager';

const { taskTypeDesc, statusId, entityId, entityName, calendar_id } = calendarEntity;

/** What the back end itself has put into the calendar for single animals. */
const planned = (...conditions: SQL[]) =>
  database.read
    .select({ animalId: entityId, activity: taskTypeDesc, dueDate: calendars.dueDate })
    .from(calendarEntity)
    .innerJoin(calendars, eq(calendars.id, calendar_id))
    .where(
      and(
        eq(entityName, 'Cattle'),
        eq(calendars.isSystemGenerated, 1),
        eq(calendars.isDeleted, false),
        // Done from its notification: the statuses of single animals stay as they were.
        ne(calendars.taskStatusId, morphStatus.COMPLETED),
        ...conditions,
      ),
    );

const dueToday = () => lte(calendars.dueDate, exactTodayDateHandler());

const animalsIn = (plans: { animalId: number }[]) =>
  AnimalManager.byServerIds(plans.map(({ animalId }) => animalId));

/** The cows that are expected to calve. */
export async function getCalvingCows(): Promise<CalvingCow[]> {
  const plans = await planned(
    eq(statusId, morphStatus.PENDING),
    eq(taskTypeDesc, String(ACTIVITY_ID.calving)),
  );
  const dueDates = new Map(plans.map(({ animalId, dueDate }) => [animalId, dueDate]));
  const cows = await withLatestActivities<Omit<CalvingCow, keyof Animal | 'dueDate'>>(
    await animalsIn(plans),
    [
      latestActivityColumns(breedingMovement, (row) => ({
        breedingMethod: row.breedingMethod,
        breedingActivityDate: row.activityDate,
      })),
      latestActivityColumns(calvingActivity, (row) => ({ lastCalvingDate: row.activityDate })),
    ],
  );
  return cows.map((cow) => ({ ...cow, dueDate: dueDates.get(cow.sv_id) ?? null }));
}

/** How many active animals are due for each activity, and which. */
export async function getActivitiesTracker(): Promise<TrackedActivity[]> {
  const { PENDING, IN_PROGRESS, IGNORED } = morphStatus;
  const plans = await planned(
    inArray(statusId, [PENDING, IN_PROGRESS, IGNORED]),
    inArray(
      taskTypeDesc,
      activityTrackerCards.map((card) => String(card.taskTypeDesc)),
    ),
    dueToday(),
  ).orderBy(calendars.dueDate);
  const active = new Map(
    (await animalsIn(plans))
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

const ALERTS = 5;

/** What is asked of single animals by today, the newest task first. */
const asked = (...conditions: SQL[]) =>
  planned(
    eq(statusId, morphStatus.PENDING),
    notInArray(taskTypeDesc, ['0', String(ACTIVITY_ID.calving)]),
    dueToday(),
    ...conditions,
  )
    // Several plans may ask the same of an animal; doing it, or waving it off, ends them all.
    .groupBy(entityId, taskTypeDesc)
    .orderBy(desc(max(calendars.created_at)));

async function alerts(plans: { animalId: number; activity: string | null }[]) {
  const animals = new Map((await animalsIn(plans)).map((row) => [row.sv_id, row]));
  return plans.flatMap(({ animalId, activity }): AnimalAlert[] => {
    const row = animals.get(animalId);
    return row ? [{ ...row, taskTypeDesc: Number(activity) as ActivityTypeId }] : [];
  });
}

/** For the whole ranch. */
export const getActivitiesAlert = async () => alerts(await asked().limit(ALERTS));

/** All that is asked of an animal, by its number at the back end. */
export const getActivityAlertsOf = async (animal: number) =>
  alerts(await asked(eq(entityId, animal)));

/** How many living animals there are of each type, sex, status and breeding status. */
export const getHerdCounts = (): Promise<HerdCount[]> =>
  database.read
    .select({
      animalTypeId: animal.animalTypeId,
      animalGenderId: animal.animalGenderId,
      animalStatusId: animal.animalStatusId,
      breedStatusId: animal.breedStatusId,
      count: count(),
    })
    .from(animal)
    .where(eq(animal.isDeleted, false))
    .groupBy(
      animal.animalTypeId,
      animal.animalGenderId,
      animal.animalStatusId,
      animal.breedStatusId,
    );
