import { randomUUID } from 'node:crypto';
import { applyActivity, setOpenBreedingStatus } from '../ranch/animal';
import { completeAlerts, removeAnimalsFromTasks } from '../ranch/tasks';
import type { Ranch, Stored } from '../store/ranch';
import type { Batch } from '../store/records';
import type { ParsedActivity } from './activityKind';
import { toLocalDay } from './localTime';
import { precedence } from './precedence';

/** Records what was done, once, and lets it take effect on the animals. */
export const recordActivity = (
  ranch: Ranch,
  { subjects, frontendBatchId, member, isEnd, ...activity }: ParsedActivity,
  userId: number,
  timeZone: string,
): Stored<Batch> => {
  const { activityCreatedOn, ...batch } = activity;
  return ranch.once('batch', frontendBatchId, null, () => {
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
          applyActivity(ranch, animalId, precedence(timeZone, date, activityCreatedOn), says);
        else if (animalId) ranch.existing('animal', animalId);
        if (opens) setOpenBreedingStatus(ranch, animalId);
        return made.id;
      },
    );
    const animals = subjects.map(({ animalId }) => animalId);
    if (isEnd) removeAnimalsFromTasks(ranch, animals);
    else completeAlerts(ranch, activity.activityTypeId, animals);
    return ranch.add('batch', { ...batch, guid: randomUUID(), userId, activityIds }, batchId);
  });
};
