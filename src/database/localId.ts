import { randomBytesAsHex } from '@/platform/randomBytesAsHex';

/** Returns when the row with this local id was created, in epoch milliseconds. */
export const getCreationTimeOfLocalId = (localId: string) =>
  Number.parseInt(localId.slice(1, 13), 16);

/**
 * The random part of all local ids that the app creates until it restarts. It differs on every
 * device, so two devices never create the same id.
 */
const runId = randomBytesAsHex(6);
let count = 0;

/**
 * Returns an id for a row that is created on this device. The id starts with a letter, so it can't
 * be mistaken for a server id. Next comes the time, so ids of rows that are created together are
 * close to each other in the index, and inserting these rows is fast.
 */
export function newLocalId(): string {
  count += 1;
  return `r${Date.now().toString(16).padStart(12, '0')}${runId}${count.toString(16)}`;
}
