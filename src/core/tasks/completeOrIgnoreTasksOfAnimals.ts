import { inArray, ne } from 'drizzle-orm';
import type { ActivityTypeId } from '@/constants/activityKinds';
import { morphStatus } from '@/constants/tasks';
import { database } from '@/database/database';
import { and } from '@/database/sqlConditions';
import { calendarEntity } from '@/database/tables/tasks';
import type { Animal } from '@/store/recordTypes';
import { TaskLinkManager } from './tableManagers';
import { taskLinksOfAnimalsCondition } from './taskLinks';

// Call the functions of this file after an activity was stored. They change the status of the
// activity's animals in tasks; the next sync sends the changes.

/**
 * Tasks with this activity type are completed as soon as any activity is recorded for their
 * animals.
 */
const ANY_ACTIVITY = 0;

const setStatus = (animals: number[], activities: number[], statusId: number) =>
  database.write((writer) =>
    TaskLinkManager.updateWhere(
      writer,
      and(
        taskLinksOfAnimalsCondition(animals),
        inArray(calendarEntity.taskTypeDesc, activities.map(String)),
        ne(calendarEntity.statusId, statusId),
      ),
      { statusId, isUpdated: true },
    ),
  );

/** An alert that an activity is due for an animal. `animalId` is a server id. */
export interface ActivityAlertOfAnimal {
  animalId: number;
  activityId: ActivityTypeId;
}

/** Marks the activity of an alert as completed for its animal. */
export const completeActivityAlert = ({ animalId, activityId }: ActivityAlertOfAnimal) =>
  setStatus([animalId], [activityId], morphStatus.COMPLETED);

/** Marks the activity of an alert as ignored for its animal. */
export const ignoreActivityAlert = ({ animalId, activityId }: ActivityAlertOfAnimal) =>
  setStatus([animalId], [activityId], morphStatus.IGNORED);

/**
 * Marks an activity as completed for animals that were selected in the dashboard's activity tracker
 * or by an automatic notification.
 */
export const completeActivityTasksOfAnimals = (
  animals: Pick<Animal, 'sv_id'>[],
  activityId: ActivityTypeId,
) =>
  setStatus(
    animals.map(({ sv_id }) => sv_id),
    [activityId, ANY_ACTIVITY],
    morphStatus.COMPLETED,
  );
