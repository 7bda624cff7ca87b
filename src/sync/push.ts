import { kinds } from '@/core/activities/catalogue';
import { isOnline } from '@/services/http/client';

/** One domain's share of a push. */
export interface PushStep {
  /** True when nothing is left waiting; what is not true leaves something unsent. */
  dataSync(): Promise<boolean | undefined>;
  /** The rows that still wait to be sent. */
  pending(): Promise<unknown[]>;
}

/** What later phases refer to goes first. The steps of a phase run side by side. */
const phases: PushStep[][] = [kinds];

/** Sends everything that waits; false when anything stays behind. */
export async function syncData(): Promise<boolean> {
  if (!(await isOnline())) return false;
  let everything = true;
  for (const phase of phases) {
    const outcomes = await Promise.allSettled(phase.map((step) => step.dataSync()));
    for (const outcome of outcomes) {
      if (outcome.status === 'rejected') console.warn('A push has failed', outcome.reason);
      everything &&= outcome.status === 'fulfilled' && outcome.value === true;
    }
  }
  return everything;
}

/**
 * What still waits to be sent. A table that cannot be read fails the answer: "nothing" would let
 * somebody sign out and lose it.
 */
export async function pendingSyncDate(): Promise<unknown[]> {
  return (await Promise.all(phases.flat().map((step) => step.pending()))).flat();
}
