/*
 * Stores a performed activity as one batch with an activity record per subject, and applies each
 * subject's effect to its animal on the way. All of it runs in the callback of `ranch.once`, keyed
 * by `frontendBatchId`. Tasks or alerts are updated after the subjects, and the batch record is
 * added last.
 */
import { randomUUID } from 'node:crypto';
import { decide, open } from '../ranch/animal';
import { endAlerts, leaveTasks } from '../ranch/tasks';
import type { Ranch, Stored } from '../store/ranch';
import type { Batch } from '../store/records';
import type { Performed } from './kind';
import { dayIn } from './localTime';
import { precedence } from './precedence';

/** Records what was done, once, and lets it take effect on the animals. */
export const perform = (
  ranch: Ranch,
  { subjects, frontendBatchId, member, isEnd, ...activity }: Performed,
  userId: number,
  timeZone: string,
): Stored<Batch> => {
  const { activityCreatedOn, ...batch } = activity;
  return ranch.once('batch', frontendBatchId, null, () => {
    // The activities need the batch id and the batch needs the activity ids, so the id is reserved
    // before either is added.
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
      // A subject without an effect still has its animal looked up, unless its id is 0.
      if (says) decide(ranch, animalId, precedence(timeZone, date, activityCreatedOn), says);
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
