import { kinds } from '@/core/activities/catalogue';
import { animalPush } from '@/core/animals/push';
import { financePush } from '@/core/finance/push';
import { listValuePush } from '@/core/lists/push';
import { notificationPush } from '@/core/notifications/push';
import { preferencePush } from '@/core/preferences/push';
import { inTurn } from '@/core/shared/singleFlight';
import { taskPush } from '@/core/tasks/push';
import { isOnline } from '@/services/http/client';
import { sessionGuard } from '@/services/session/epoch';

/** One domain's share of a push. */
export interface PushStep {
  /** True when nothing is left waiting; what is not true leaves something unsent. */
  push(): Promise<boolean | undefined>;
  /** The rows that still wait to be sent. */
  unsent(): Promise<unknown[]>;
}

/**
 * What later phases refer to goes first. The steps of a phase run side by side; one that fails holds
 * back nothing but what refers to its records, and that each step sees for itself.
 */
const phases: PushStep[][] = [
  [animalPush, listValuePush, preferencePush, taskPush, notificationPush],
  [financePush, ...kinds],
];

/**
 * Sends everything that waits; false when anything stays behind. Whoever asks during a push gets one
 * of his own: his record may have come too late for the first.
 */
export const push = inTurn(async (): Promise<boolean> => {
  if (!(await isOnline())) return false;
  const stillSignedIn = sessionGuard();
  let everything = true;
  for (const phase of phases) {
    const outcomes = await Promise.allSettled(phase.map((step) => step.push()));
    stillSignedIn();
    for (const outcome of outcomes) {
      if (outcome.status === 'rejected') console.warn('A push has failed', outcome.reason);
      everything &&= outcome.status === 'fulfilled' && outcome.value === true;
    }
  }
  return everything;
});

/**
 * What still waits to be sent. A table that cannot be read fails the answer: "nothing" would let
 * somebody sign out and lose it.
 */
export async function unsent(): Promise<unknown[]> {
  return (await Promise.all(phases.flat().map((step) => step.unsent()))).flat();
}
