import { randomUUID } from 'node:crypto';
import { applyActivityToAnimal, setOpenBreedingStatus } from '../ranch/animal';
import { completeAutomaticTasks, removeAnimalsFromTasks } from '../ranch/tasks';
import type { RanchStore, StoredRecord } from '../store/ranchStore';
import type { ActivityBatch } from '../store/records';
import type { ParsedActivity } from './defineActivityKind';
import { entryPrecedence } from './entryPrecedence';
import { toLocalDay } from './localTime';

/** Records what was done, once, and lets it take effect on the animals. */
export const recordActivity = (
  ranch: RanchStore,
  { subjects, frontendBatchId, member, isEnd, ...activity }: ParsedActivity,
  userId: number,
  timeZone: string,
): StoredRecord<ActivityBatch> => {
  const { activityCreatedOn, ...batch } = activity;
  return ranch.addOnce('batch', frontendBatchId, null, () => {
    const batchId = ranch.reserveId('batch');
    const activityIds = subjects.map(
      ({ animalId, date, values, effect, setsOpenStatus: opens }) => {
        const own = { member, values };
        const made = ranch.add('activity', {
          ...activity,
          animalId,
          activityBatchId: batchId,
          userId,
          own,
        });
        const says = effect?.((date) => toLocalDay(timeZone, date));
        if (says)
          applyActivityToAnimal(
            ranch,
            animalId,
            entryPrecedence(timeZone, date, activityCreatedOn),
            says,
          );
        else if (animalId) ranch.getOrThrow('animal', animalId);
        if (opens) setOpenBreedingStatus(ranch, animalId);
        return made.id;
      },
    );
    const animals = subjects.map(({ animalId }) => animalId);
    if (isEnd) removeAnimalsFromTasks(ranch, animals);
    else completeAutomaticTasks(ranch, activity.activityTypeId, animals);
    return ranch.add('batch', { ...batch, guid: randomUUID(), userId, activityIds }, batchId);
  });
};
