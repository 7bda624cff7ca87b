import { maintenanceTypePush } from '@/core/activities/maintenanceTypes';
import { syncedKinds } from '@/core/activities/syncedKinds';
import { animalPush } from '@/core/animals/push';
import { financePush } from '@/core/finance/push';
import { listValuePush } from '@/core/lists/push';
import { notificationPush } from '@/core/notifications/push';
import { preferencePush } from '@/core/preferences/push';
import { combinePushResults, type PushResult } from '@/core/shared/pushPending';
import { shareNextRun } from '@/core/shared/singleFlight';
import { taskPush } from '@/core/tasks/push';
import { database } from '@/database/database';
import { isOnline } from '@/services/http/client';
import { createSessionGuard } from '@/services/session/sessionGuard';

/** Uploads the pending records of one kind, such as animals. */
interface PushStep {
  push(): Promise<PushResult>;
  /** Returns the pending rows. */
  unsent(): Promise<unknown[]>;
}

/**
 * The steps of a phase run in parallel. Records to which other records refer are uploaded in an
 * earlier phase. If a step fails, the others continue and skip records that refer to missing ones.
 */
const phases: PushStep[][] = [
  [listValuePush, maintenanceTypePush, preferencePush, taskPush, notificationPush],
  [animalPush],
  [financePush, ...syncedKinds],
];

/**
 * Uploads all pending records. Calls made during an upload share one more upload, which starts
 * afterwards and includes records that were stored meanwhile.
 */
export const pushPendingRecords = shareNextRun(async (): Promise<PushResult> => {
  if (!(await isOnline())) return undefined;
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
 * Returns all pending records. Rejects if a table can't be read, because an empty result would let
 * the user sign out and lose data.
 */
export async function findUnsentRecords(): Promise<unknown[]> {
  return (await Promise.all(phases.flat().map((step) => step.unsent()))).flat();
}

/**
 * Returns whether the phone has pending records, which would be lost if it were cleared. Also true
 * if the records can't be read.
 */
export const hasUnsentRecords = (): Promise<boolean> =>
  findUnsentRecords().then(
    (rows) => rows.length > 0,
    () => true,
  );

/**
 * Deletes all data on the phone. Rejects if there are pending records, also if they are stored
 * while this runs.
 */
export async function clearIfAllSent(): Promise<void> {
  let changeCount: number;
  do {
    changeCount = database.writeCount();
    if ((await findUnsentRecords()).length > 0) throw new Error('A record waits to be sent');
  } while (!(await database.clear(changeCount)));
}
