/*
 * Turns a parsed activity, from an endpoint of its own or from a filled form, into one batch
 * record and one activity record per entry. Each entry is stored first, then its effect is worked
 * out in the sender's time zone and applied to the animal. The writes all happen inside the
 * `addOnce` callback, so code that must not run again for a repeated request belongs in there.
 */
import { randomUUID } from 'node:crypto';
import { applyActivityToAnimal, setMissingBreedingStatusToOpen } from '../ranch/animalRecords';
import { removeAnimalsFromTasks } from '../ranch/tasksAndReminders';
import type { RanchStore, StoredRecord } from '../store/ranchStore';
import type { ActivityBatch } from '../store/recordTypes';
import { type EntrySender, getPrecedenceOfActivity } from './animalFieldPrecedence';
import type { ParsedActivity } from './defineActivityKind';
import { toLocalDay } from './localTime';

/**
 * Stores an activity and changes its animals. If a phone repeats a request with the same
 * idempotency key, the stored activity is returned and nothing changes.
 */
export const recordActivity = (
  ranch: RanchStore,
  { activityEntries, frontendBatchId, responseKey, animalsLeaveRanch, ...activity }: ParsedActivity,
  userId: number,
  sender: EntrySender,
): StoredRecord<ActivityBatch> => {
  // The creation time stays on each activity record but is left out of the batch record.
  const { activityCreatedOn, ...batch } = activity;
  return ranch.addOnce('batch', frontendBatchId, null, () => {
    // Reserved early because every activity stores the batch id, while the batch itself can only
    // be added once all activity ids are known.
    const batchId = ranch.reserveId('batch');
    const activityIds = activityEntries.map(
      ({ animalId, date, values, effect, setsOpenStatus }) => {
        const own = { member: responseKey, values };
        const added = ranch.add('activity', {
          ...activity,
          animalId,
          activityBatchId: batchId,
          userId,
          own,
        });
        const changes = effect?.((date) => toLocalDay(sender.timeZone, date));
        // An entry without changes, such as a treatment, still has its animal looked up. Pasture
        // maintenance sends `animalId` 0, which skips the lookup.
        if (changes)
          applyActivityToAnimal(
            ranch,
            animalId,
            getPrecedenceOfActivity(sender, date, activityCreatedOn),
            changes,
            sender.timeZone,
          );
        else if (animalId) ranch.getOrThrow('animal', animalId);
        if (setsOpenStatus) setMissingBreedingStatusToOpen(ranch, animalId);
        return added.id;
      },
    );
    // Kinds such as sale and death set this flag. The removal runs once for all animals of the
    // batch, after their entries are recorded.
    if (animalsLeaveRanch) {
      removeAnimalsFromTasks(
        ranch,
        activityEntries.map(({ animalId }) => animalId),
      );
    }
    return ranch.add('batch', { ...batch, guid: randomUUID(), userId, activityIds }, batchId);
  });
};
