import { randomHex } from '@/platform/randomHex';

/** When the row with this local id was made on the phone. */
export const localIdCreatedAt = (localId: string) => Number.parseInt(localId.slice(1, 13), 16);

/** Tells the ids of this run from those of every other phone. */
const run = randomHex(6);
let count = 0;

/**
 * The id a row gets on this phone. Callers tell it from a server id by whether it reads as a
 * number, so it begins with a letter. The time comes first: rows that are made together then stand
 * together in the index over it, where storing them touches few pages.
 */
export function newLocalId(): string {
  count += 1;
  return `r${Date.now().toString(16).padStart(12, '0')}${run}${count.toString(16)}`;
}
