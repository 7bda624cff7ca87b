import { randomHex } from '@/platform/randomHex';

/** Returns the time at which the row with this local id was created, in epoch milliseconds. */
export const localIdCreatedAt = (localId: string) => Number.parseInt(localId.slice(1, 13), 16);

/** Random part of all local ids that are created until the app restarts. It differs on every device. */
const runId = randomHex(6);
let count = 0;

/**
 * Returns an id for a row that is created on this device. The id starts with a letter, so it can't be
 * mistaken for a server id. The time comes next: ids of rows that are created together are close to each
 * other in the index, and inserting them changes few pages.
 */
export function newLocalId(): string {
  count += 1;
  return `r${Date.now().toString(16).padStart(12, '0')}${runId}${count.toString(16)}`;
}
