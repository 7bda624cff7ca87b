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

/** One domain's share of a push. */
interface PushStep {
  push(): Promise<PushResult>;
  /** The rows that still wait to be sent. */
  unsent(): Promise<unknown[]>;
}

/**
 * What later phases refer to goes first. The steps of a phase run side by side; one that fails holds
 * back nothing but what refers to its records, and that each step sees for itself.
 */
const phases: PushStep[][] = [
  [listValuePush, maintenanceTypePush, preferencePush, taskPush, notificationPush],
  [animalPush],
  [financePush, ...syncedKinds],
];

/**
 * Sends everything that waits. Who asks during a push gets another one: the new record may have come
 * too late for the first.
 */
export const pushPendingRecords = shareNextRun(async (): Promise<PushResult> => {
  if (!(await isOnline())) return undefined;
  const stillSignedIn = createSessionGuard();
  const pushed: PushResult[] = [];
  for (const phase of phases) {
    const outcomes = await Promise.allSettled(phase.map((step) => step.push()));
    stillSignedIn();
    for (const outcome of outcomes) {
      if (outcome.status === 'rejected') console.warn('A push has failed', outcome.reason);
      pushed.push(outcome.status === 'fulfilled' && outcome.value);
    }
  }
  return combinePushResults(pushed);
});

/**
 * What still waits to be sent. A table that cannot be read fails the answer: "nothing" would let
 * somebody sign out and lose it.
 */
export async function findUnsentRecords(): Promise<unknown[]> {
  return (await Promise.all(phases.flat().map((step) => step.unsent()))).flat();
}

/** Whether anybody would lose work with this phone's memory; one that can't be read may hold some. */
export const hasUnsentRecords = (): Promise<boolean> =>
  findUnsentRecords().then(
    (rows) => rows.length > 0,
    () => true,
  );

/** Empties the phone, or fails if a record waits to be sent, even one that is saved while this runs. */
export async function clearIfAllSent(): Promise<void> {
  let seen: number;
  do {
    seen = database.changes();
    if ((await findUnsentRecords()).length > 0) throw new Error('A record waits to be sent');
  } while (!(await database.clear(seen)));
}
