import { inArray, ne } from 'drizzle-orm';
import type { ActivityTypeId } from '@/constants/activities';
import { morphStatus } from '@/constants/serverIds';
import { and } from '@/database/conditions';
import { database } from '@/database/database';
import { calendarEntity } from '@/database/tables/schedule';
import type { Animal } from '@/store/rows';
import { TaskLinkManager } from './tableManagers';
import { linksToAnimals } from './taskLinks';

// What an activity ends in the calendar, for its own animals only. To be called once the activity is
// stored; the next sync tells the back end.

/** The calendar asks for an activity without saying which. */
const ANY = 0;

const settle = (animals: number[], activities: number[], statusId: number) =>
  database.write((writer) =>
    TaskLinkManager.updateWhere(
      writer,
      and(
        linksToAnimals(animals),
        inArray(calendarEntity.taskTypeDesc, activities.map(String)),
        ne(calendarEntity.statusId, statusId),
      ),
      { statusId, isUpdated: true },
    ),
  );

/** An alert: by the back end's numbers of its animal and of the activity that it asks for. */
export interface Alert {
  animalId: number;
  activityId: ActivityTypeId;
}

/** The activity that an alert asks for has been performed. */
export const completeAlert = ({ animalId, activityId }: Alert) =>
  settle([animalId], [activityId], morphStatus.COMPLETED);

/** Nobody is going to perform it. */
export const ignoreAlert = ({ animalId, activityId }: Alert) =>
  settle([animalId], [activityId], morphStatus.IGNORED);

/** Animals that the activity tracker called for have had the activity. */
export const completeTrackedActivity = (
  animals: Pick<Animal, 'sv_id'>[],
  activityId: ActivityTypeId,
) =>
  settle(
    animals.map(({ sv_id }) => sv_id),
    [activityId, ANY],
    morphStatus.COMPLETED,
  );
