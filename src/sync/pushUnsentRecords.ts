import { maintenanceTypePush } from '@/core/activities/pastureMaintenanceTypes';
import { syncedActivityKinds } from '@/core/activities/syncedActivityKinds';
import { newAnimalPush } from '@/core/animals/pushNewAnimals';
import { financePush } from '@/core/finance/push';
import { listValuePush } from '@/core/lists/push';
import { notificationPush } from '@/core/notifications/push';
import { preferencePush } from '@/core/preferences/push';
import { combinePushResults, type PushResult } from '@/core/shared/createPush';
import { taskPush } from '@/core/tasks/push';
import { database } from '@/database/database';
import { isOnline } from '@/services/http/hasNetworkConnection';
import { NoResponseError } from '@/services/http/responseEnvelopeAndErrors';
import { createSessionGuard } from '@/services/session/sessionGuard';
import { shareNextRun } from '@/utils/promises';

/** Sends all records of one kind, such as animals, that the server does not have yet. */
interface PushStep {
  push(): Promise<PushResult>;
  /** Returns the records that the app still has to send to the server. */
  unsent(): Promise<unknown[]>;
}

/**
 * Groups of record kinds, such as animals. The app sends one group after another, and all kinds of
 * a group at the same time. For example, it sends animals before activities, because activities
 * refer to animals. If one kind can't be sent, the app still sends the other kinds, but skips
 * records that refer to missing ones.
 */
const phases: PushStep[][] = [
  [listValuePush, maintenanceTypePush, preferencePush, taskPush, notificationPush],
  [newAnimalPush],
  [financePush, ...syncedActivityKinds],
];

/**
 * Sends all unsent records to the server. If the app calls this function while it is already
 * running, it runs once more afterwards, to send the records that were stored during the first run.
 */
export const pushUnsentRecords = shareNextRun(async (): Promise<PushResult> => {
  if (!(await isOnline())) return new NoResponseError();
  const stillSignedIn = createSessionGuard();
  const results: PushResult[] = [];
  for (const phase of phases) {
    const outcomes = await Promise.allSettled(phase.map((step) => step.push()));
    stillSignedIn();
    for (const outcome of outcomes) {
      if (outcome.status === 'rejected') console.warn('A push has failed', outcome.reason);
      results.push(outcome.status === 'fulfilled' && outcome.value);
    }
  }
  return combinePushResults(results);
});

/**
 * Returns all records that were not sent to the server yet. Rejects if a database table can't be
 * read: with an empty result, the app would let the user sign out and delete unsent records.
 */
export async function findUnsentRecords(): Promise<unknown[]> {
  return (await Promise.all(phases.flat().map((step) => step.unsent()))).flat();
}

/**
 * Returns whether the phone has records that were not sent to the server yet, and that a sign-out
 * would delete. Also returns true if the records can't be read.
 */
export const hasUnsentRecords = (): Promise<boolean> =>
  findUnsentRecords().then(
    (rows) => rows.length > 0,
    () => true,
  );

/**
 * Deletes all data on the phone. Rejects if some records were not sent to the server yet, or if the
 * user stores a new record while the data is being deleted.
 */
export async function clearPhoneIfAllSent(): Promise<void> {
  let changeCount: number;
  do {
    changeCount = database.writeCount();
    if ((await findUnsentRecords()).length > 0) throw new Error('A record waits to be sent');
  } while (!(await database.clear(changeCount)));
}
