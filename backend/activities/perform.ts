import { randomUUID } from 'node:crypto';
import { decide, open } from '../ranch/animal';
import { endAlerts, leaveTasks } from '../ranch/tasks';
import type { Ranch, Stored } from '../store/ranch';
import type { Batch } from '../store/records';
import type { Performed } from './kind';
import { clockIn, dayIn, momentIn } from './localTime';

/**
 * When an activity counts as done. Some kinds name only the day: the time of recording puts it in its
 * place among the others of that day, which bear that time from the phone.
 */
const doneAt = (date: string, createdOn: string, timeZone: string) => {
  if (!date.endsWith('T00:00:00')) return momentIn(timeZone, date);
  const recorded = clockIn(timeZone, Date.parse(createdOn));
  return momentIn(timeZone, date.slice(0, 11) + recorded.slice(11));
};

/** Records what was done, once, and lets it take effect on the animals. */
export const perform = (
  ranch: Ranch,
  { subjects, frontendBatchId, member, isEnd, ...activity }: Performed,
  userId: number,
  timeZone: string,
): Stored<Batch> => {
  const { activityCreatedOn, ...batch } = activity;
  return ranch.once('batch', frontendBatchId, null, () => {
    const batchId = ranch.reserveId('batch');
    const activityIds = subjects.map(({ animalId, date, values, effect, opens }) => {
      const own = { member, values };
      const made = ranch.add('activity', {
        ...activity,
        animalId,
        activityBatchId: batchId,
        userId,
        own,
      });
      const says = effect?.((date) => dayIn(timeZone, date));
      if (says) decide(ranch, animalId, doneAt(date, activityCreatedOn, timeZone), says);
      else if (animalId) ranch.existing('animal', animalId);
      if (opens) open(ranch, animalId);
      return made.id;
    });
    const animals = subjects.map(({ animalId }) => animalId);
    if (isEnd) leaveTasks(ranch, animals);
    else endAlerts(ranch, activity.activityTypeId, animals);
    return ranch.add('batch', { ...batch, guid: randomUUID(), userId, activityIds }, batchId);
  });
};
