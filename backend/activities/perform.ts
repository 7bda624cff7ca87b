import { randomUUID } from 'node:crypto';
import { decide, open } from '../ranch/animal';
import { endAlerts, leaveTasks } from '../ranch/tasks';
import type { Ranch, Stored } from '../store/ranch';
import type { Batch } from '../store/records';
import type { Performed } from './kind';
import { dayIn, momentIn } from './localTime';

const HOUR = 60 * 60 * 1000;

/**
 * When an activity counts as done. Some kinds name only the day: if that was the day on which it was
 * recorded, the time of recording puts it in its place among the others of that day.
 */
const doneAt = (date: string, createdOn: string, timeZone: string) => {
  const moment = momentIn(timeZone, date);
  const recorded = Date.parse(createdOn);
  const isWholeDay = date.endsWith('T00:00:00');
  return isWholeDay && recorded >= moment && recorded < moment + 24 * HOUR ? recorded : moment;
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
